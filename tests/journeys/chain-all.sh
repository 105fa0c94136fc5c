#!/usr/bin/env bash
# long
# A player returns after five weeks, through the link of a friend and the link of a deck. All pending notices are shown
# one by one, in the right order, and none appears twice.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 540x960)
deck='mirevale://open?deep_link_value=deck&deck=791;56;34;82;238;45;1003;1008;1014'

# The gifts for wallets arrive within the hour; they aren't part of the pending notices.
said=$(play phone settle "world quiet 1" "world medals 4299" settle "world skip 3700" settle 'world player {"seasons": {"matches": 3}}' \
    "world premium" "world give BattleTokens 5000" settle "world invitation Zoe" \
    'world mail {"type": "BasicText", "body": {"msg": "welcome_msg"}}' \
    'world mail {"type": "PlayerUpdate", "body": [{"val": 250, "res": 1}]}' \
    "world skip $((35 * 86400))" "world offer PondParty" "world event FrogRain" 2>&1)
friend=$(grep -o 'mirevale://[^ ]*' <<<"$said")

said=$(play phone "link $friend" "wait PopupMessage" "link $deck" "settle PopupBattlepassResult" "shot war-chest.png" \
    "tap openBtn" "wait PopupChestOpen" settle)
shown=$(sed -n 's/^ *answers Popup//p' <<<"$said" | grep -v '^Chest\|^Reward' | tr '\n' ' ')
[ "$shown" = "Message Mail SeasonEndRankingReward SpecialOffer NewEvent Message Deck DailyBonus SeasonEnd " ] ||
    fail "they came in another order: $shown"

said=$(play phone settle "tap communityTab" "tap friendsToggle" "wait PopupInviteFriends" back 'see friendList/"Zoe"')
! grep "answers Popup" <<<"$said" || fail "that came twice"
