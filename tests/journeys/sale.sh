#!/usr/bin/env bash
# long
# A sale on everything: each screen shows the new price, and the servers take the same. The game is a copy of this one
# whose shop has become cheaper.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 360x640 --frame-rate 20)
export GALLIUM_NOOP=1  # nobody looks

mkdir "$data/game"
cp -al "$(dirname "$game")"/{mirevale,libclientdll.so,content,fonts} "$data/game"
rm "$data/game/content/data"
cp -rL "$(dirname "$game")/content/data" "$data/game/content"
sed -Ei 's/("gShopEntry":\{[^}]*"price":[0-9]+)[0-9]/\1/g' "$data/game/content/data/"*.json  # a tenth, rounded down
game=$data/game/mirevale

steps=(settle "world quiet 1" "world medals 1000" "world event FrogRain" settle)
wares=()
while IFS='|' read -r ware way price payment; do
    wares+=("$ware")
    steps+=('world player {"gold": 1000000, "gems": 1000000, "herotoken": 1000000}')
    IFS=';' read -ra part <<<"$way;read $price;$payment"
    steps+=("${part[@]}" settle "world purse")
done <<'TABLE'
gold|tap moreGoldBtn;tap goldShop/packs[0]|PopupBuyGold/price|tap buyButton;see PopupRewardSequence/hint
gems|tap btnQlcToGems|gemShop/packs[0]/priceTag/PlainLabel|tap gemShop/packs[0];see PopupRewardSequence/hint
chest|tap chestShop/wares[0]|PopupChestInfo/shopPrice|tap PopupChestInfo/buyBtn;wait PopupChestOpen
Wishing Chest|tap fortuneChestPreview|PopupChestInfo/shopPrice|tap PopupChestInfo/buyBtn;wait PopupFortuneChestOpen
card|tap cardShop/wares[3]|PopupBuyCard/price|tap buyButton;see PopupRewardSequence/hint
emote|tap emoteShop/wares[0]|PopupBuyEmote/price|tap buyButton;see PopupRewardSequence/hint
tower skin|tap towerSkinShop/wares[0]|PopupBuyTowerSkin/price|tap buyButton;wait PopupNewTowerSkin;sleep 1
hero skin|tap skinShop/wares[0]|PopupBuyHeroSkin/price|tap buyButton;wait PopupNewHero;sleep 2
Dawn Chests|tap dailyRewardWidget|offerList[0]/price|tap offerList[0]/purchaseBtn;tap yesButton
special offer|tap battleTab;tap offer_firstlantern|PopupSpecialOffer/price|tap buyBtn;tap yesButton;see PopupRewardSequence/hint
hero|tap deckTab;tap heroBtn;tap heroList/viktor|PopupCardInfo/buyBtn/label|tap PopupCardInfo/buyBtn;wait PopupNewHero;sleep 3
ticket|back;tap eventsTab;tap eventsToggle;tap eventCards[0]/enterBtn;world give shop_event_ticket -5;tap detail/battleBtn|PopupEventTickets/cost|tap buyBtn;tap yesButton
event pass|tap steps[0]/paidReward|PopupBuyEventPass/buyButton/price|tap buyButton;tap yesButton;wait PopupEventPremiumActivated;tap closeBtn
TABLE
play phone "${steps[@]}" 2>&1 | tee "$data/log"

mapfile -t shown < <(sed -nE 's/^ {7}.*(price|Price|cost|label|PlainLabel): [^0-9]*([0-9,]+).*/\2/p' "$data/log")
mapfile -t left < <(grep -oE 'gold [0-9,]+, gems [0-9,]+, hero tokens [0-9,]+' "$data/log")
[ ${#left[@]} = ${#wares[@]} ] || fail "${#left[@]} of ${#wares[@]} wares were bought"
for i in "${!wares[@]}"; do
    least=$(grep -oE '[0-9,]+' <<<"${left[i]//, /$'\n'}" | tr -d , | sort -n | sed -n 1p)  # of what he has paid with
    taken=$((1000000 - least))
    echo "${wares[i]}: ${shown[i]}, taken $taken"
    [ "${shown[i]//,/}" = $taken ] || fail "the screen shows another price"
done
