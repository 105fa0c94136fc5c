#!/usr/bin/env bash
# Resources that the player received but hasn't seen are counted up once at his next start. After an error while the
# lobby loads, and one during the counting, the next lobby works. After a refused training it opens on its usual page.
# A video that ended without a connection is rewarded at the next start.
source "$(dirname "$0")/journey.bash"

options=(--returning)
gold='topBar/gold/amountTxt'
# The clan page has no top bar, so he leaves without having seen the new gold.
play phone "settle" "see $gold = \"500\"" "tap communityTab" "wait CommunityView" "world give Gold 300" "sleep 3"
play phone "state lobby" "see $gold = \"500\"" "see $gold = \"800\"" "settle"
play phone "wait LobbyWindow" "see $gold = \"800\"" "sleep 4" "see $gold = \"800\"" \
    "settle" "tap bpTokenRewardAdBtn" "see skipAd" "sleep 3" "world offline" "gone skipAd"

back_in=("wait PopupMessage" "tap okBtn" "state lobby" "settle")
play phone "state lobby" "world error KICKED" "${back_in[@]}" \
    "world give Gold 1000" "sleep 0.7" "world error KICKED" "${back_in[@]}" "see $gold = \"1,800\"" \
    "world give Gold 1" "see $gold = \"1,801\"" "tap shopTab" "wait ShopView" \
    "tap deckTab" "tap trainingBtn" "world refuse RequestTraining" "tap btnStart" 'see "That did not work."' "world online" \
    "world error KICKED" "${back_in[@]}" "wait BattleView" 'see battlepass/tokens/"10"'
