#!/usr/bin/env bash
# long
# A series of chests and the gold mine continue while the game is closed.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 360x640 --frame-rate 20)
shop=(settle "tap shopTab" "wait ShopView")
series=dailyRewardWidget mine=cashCowWidget

play phone "${shop[@]}" 'world player {"gems": 90}' "scroll $mine" "see collectBtn is grey" \
    "tap $series" "tap offerList[0]/purchaseBtn" "tap yesButton" "see $series/open" "see $series/amountLeft/\"x3\"" \
    "tap $series" "wait PopupChestOpen" settle "see $series/opening" "shot first-day.png"

export MIREVALE_CLOCK_SHIFT=$((${MIREVALE_CLOCK_SHIFT:-0} + 3 * 24 * 3600))
play phone "${shop[@]}" "scroll $series" "see $series/open" "see $series/amountLeft/\"x2\"" \
    "tap $series" "wait PopupChestOpen" settle "see $series/opening" \
    'world player {"gold": 0}' "scroll $mine" "see $mine/amountTxt = \"160/160\"" "shot full.png" \
    "tap $mine/info" "wait PopupTooltipMinerBot" "shot tip.png" back \
    "tap collectBtn" 'see topBar/gold/amountTxt = "160"' "see $mine/amountTxt = \"0/160\"" "see collectBtn is grey"
