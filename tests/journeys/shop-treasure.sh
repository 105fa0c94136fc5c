#!/usr/bin/env bash
# long
# One item of each kind is bought, and the gems decrease by the price on its tile.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 360x640 --frame-rate 20)
gems=900
rich="world player {\"gold\": 0, \"gems\": $gems, \"herotoken\": 500}"
steps=(settle "$rich" "tap moreGoldBtn" "wait ShopView" "see goldShop/packs[0]/\"$(shop shop_gold_1 price)\"" "see resourcesTab/on"
    "shot gold.png")
buy() {  # ENTRY STEP…: the steps buy that entry of the shop
    gems=$((gems - $(shop "$1" price)))
    steps+=("${@:2}" settle "see topBar/diamond/amountTxt = \"$gems\"")
}
buy shop_gold_1 "tap goldShop/packs[0]" "tap buyButton" "see PopupRewardSequence/hint"
gold=$(shop shop_gold_1 amount | sed ':a; s/\B[0-9]\{3\}\>/,&/; ta')
steps+=("see topBar/gold/amountTxt = \"$gold\""
    "tap btnQlcToGems" 'see topBar/heroTokens/amountTxt = "500"' "see gemShop/packs[1]/lacking" "gone gemShop/packs[0]/lacking"
    "tap gemShop/packs[0]" "see PopupRewardSequence/hint" settle)
gems=$((gems + $(shop shop_gems_1 amount)))
buy shop_smallcrate_Tadpole "tap chestShop/wares[0]" "tap PopupChestInfo/buyBtn" "wait PopupChestOpen"
buy shop_wishing_Tadpole "scroll fortuneChestPreview" "shot fortune.png" "tap fortuneChestPreview" "tap PopupChestInfo/buyBtn" \
    "wait PopupFortuneChestOpen"
buy offer_emote_% "gone fortuneChestShop" "tap emoteShop/wares[0]" "tap buyButton" "see PopupRewardSequence/hint"
buy offer_tower_% 'see emoteShop/wares[0]/"Bought"' "tap towerSkinShop/wares[0]" "tap buyButton" "wait PopupNewTowerSkin" "sleep 1"
# The next list of skins contains only the one for the hero in his deck.
play phone "${steps[@]}" 'see towerSkinShop/wares[0]/"Bought"' "shot skins.png" "world give 920"{2..6}" 1" "world skip 259200" settle \
    "tap skinShop/wares[0]" "tap buyButton" "wait PopupNewHero" "sleep 2" settle 'see skinShop/wares[0]/"Bought"'

worn=$(sqlite3 "$world/world.db" "select count(*) from (select text -> 'document' as doc from records where tab = 'player'
    and text ->> '$.document.name' = 'Wayfarer'), json_tree(doc, '$.decks') where atom = 9201")
[ "$worn" -gt 0 ] || fail "the hero doesn't wear the skin that was bought"

# If chests aren't sold, their tab scrolls to the gold.
options+=(--language ar)
play arabic "config feature_nft_chest true" "config feature_fortune_chest false" settle "$rich" \
    'see shopNotif/numberText = "4"' "tap shopTab" "wait ShopView" \
    "shot arabic.png" "gone chestShop" "gone fortuneChestShop" "tap resourcesTab" "see resourcesTab/on" "see goldShop/packs[0]" \
    "shot arabic-gold.png" "tap goldShop/packs[0]" "tap buyButton" "see PopupRewardSequence/hint" settle \
    "see topBar/diamond/amountTxt = \"$((900 - $(shop shop_gold_1 price)))\""
