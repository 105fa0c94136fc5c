#!/usr/bin/env bash
# long
# A player leaves at the top of his league and returns five weeks later. He gets his prize and his season's chest
# exactly once.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 540x960)

play phone settle "world quiet 1" 'world player {"herotoken": 0}' "world medals 4299" settle \
    'world player {"seasons": {"matches": 3}}' "tap seasonChestBtn" "wait PopupChestInfo" "shot chest.png" back \
    "world skip $((35 * 86400))"

# At first the servers refuse the season's claim: he can use the lobby, and the claim is offered again at his next
# visit.
play phone "settle PopupSeasonEndRankingReward" 'see rank = "1"' 'see quilloncoinsValue = "200"' \
    "shot mail.png" "tap btnLeaderboard" "wait SeasonLeaderboardView" 'see pinnedRow/medals = "4,299"' \
    "gone rankingEnds" "shot final.png" back "tap btnClose" "wait PopupRewardSequence" \
    "settle PopupSeasonEnd" 'see medalCount = "4,299"' 'see resetMedalCount = "3,737"' "shot season-end.png" \
    back "world refuse ConsumeSeason" "tap closeButton" "gone PopupSeasonEnd" settle "world online" \
    'see medals/amountTxt = "4,299"'
play phone "settle PopupSeasonEnd" "tap chestButton" "settle PopupChestOpen" settle 'see medals/amountTxt = "3,737"'

# The ranking again, from right to left; there is nothing left to claim.
options+=(--language ar)
said=$(play phone settle 'see BattleView/medals' "tap eventsTab" "tap cards[0]/enterBtn" "wait SeasonLeaderboardView" \
    "see playerList/playerName" "shot arabic.png")
! grep "answers PopupSeasonEnd" <<<"$said" || fail "the season came again"
