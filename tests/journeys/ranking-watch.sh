#!/usr/bin/env bash
# long
# The two best players are in his clan. Their rows are updated while the ranking is open, and lead to their duel.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 270x480)

said=$(play phone settle "world quiet 1" "world give Experience 100" "world medals 99999" settle "world ladder 99998" 2>&1)
mapfile -t best < <(grep -oP '^log: \d+ \K"[^"]+"' <<<"$said")
first=${best[0]} second=${best[1]}
clan='{"name": "Fen Lanterns", "type": "Public", "country": "NL", "badgeFrameId": "shield", "badgeSymbolId": "frog", "badgeColor": "389"}'
row="playerList/rows[$first]"

play phone settle "world as Wayfarer CreateClan $clan" "world joins $second" \
    "world presence $first 1" "world presence $second 1" settle \
    "tap eventsTab" "tap cards[0]/enterBtn" "wait SeasonLeaderboardView" "see $row" \
    "world joins $first" "see $row/guildname = \"Fen Lanterns\"" \
    "world as $first RequestClanDuel {\"text\": \"\", \"mapid\": 502}" "world accepts $second $first" \
    "see $row/spectateGroup" "tap $row/playerName" "wait PopupRowMenu" \
    "tap PopupRowMenu/spectate" "wait MatchSpectateWindow" "see $first"
