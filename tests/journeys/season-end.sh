#!/usr/bin/env bash
# long
# A player leaves at the top of his league and returns five weeks later: to his prize and his season's chest, once.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 540x960)

play phone settle "world quiet 1" 'world player {"herotoken": 0}' "world medals 4299" settle \
    'world player {"seasons": {"matches": 3}}' "tap seasonChestBtn" "wait PopupChestInfo" "shot chest.png" back \
    "world skip $((35 * 86400))"

# The servers refuse the season's claim at first: the lobby is free, and the season waits for his next visit.
play phone "settle PopupSeasonEndRankingReward" 'see rank = "1"' 'see quilloncoinsValue = "200"' \
    "shot mail.png" "tap btnLeaderboard" "wait SeasonLeaderboardView" 'see pinnedRow/medals = "4,299"' \
    "gone rankingEnds" "shot final.png" back "tap btnClose" "wait PopupRewardSequence" \
    "settle PopupSeasonEnd" 'see medalCount = "4,299"' 'see resetMedalCount = "3,737"' "shot season-end.png" \
    back "world refuse ConsumeSeason" "tap closeButton" "gone PopupSeasonEnd" settle "world online" \
    'see medals/amountTxt = "4,299"'
play phone "settle PopupSeasonEnd" "tap chestButton" "settle PopupChestOpen" settle 'see medals/amountTxt = "3,737"'

# The ranking once more, from right to left; nothing is left to claim.
options+=(--language ar)
said=$(play phone settle 'see BattleView/medals' "tap eventsTab" "tap cards[0]/enterBtn" "wait SeasonLeaderboardView" \
    "see playerList/playerName" "shot arabic.png")
! grep "answers PopupSeasonEnd" <<<"$said" || fail "the season came again"
