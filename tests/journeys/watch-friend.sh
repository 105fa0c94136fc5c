#!/usr/bin/env bash
# long
# A link that starts the game on a second phone leads into the first one's match, after a tower was destroyed, and watches it to the end.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 270x480)

launch ann settle "world match start Ranking" "state match" "world match rest" "world match skip 8" "wait MatchWindow" \
    "world match watchers 0" "gone spectatorCount" "world match health 1 left 0" 'see playerScore = "1"' "shot playing.png" \
    "await ../bob/watching.png" 'see spectatorCount = "1"' "world match health 0 right 0" 'see opponantScore = "1"' \
    "world match health 1 hero 0" "wait MatchResultWindow" \
    'see playerWidget/score/amountTxt = "3"' 'see opponent/score/amountTxt = "1"'
eventually test -e "$data/ann/playing.png"
ann=$(basename "$data"/ann/players/*/)
launch bob "link mirevale://spectate?deep_link_value=spectate&type=Player&id=$ann" "wait MatchSpectateWindow" \
    'see playerScore = "1"' 'see opponantScore = "0"' "shot watching.png" "wait MatchSpectateResultWindow" \
    'see blueTeamScore/amountTxt = "3"' 'see redTeamScore/amountTxt = "1"' "shot result.png"
for phone in ann bob; do finish $phone; done
