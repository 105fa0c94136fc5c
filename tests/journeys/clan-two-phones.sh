#!/usr/bin/env bash
# long
# Two phones in one clan: one player founds it and accepts the other. They chat and duel, and everything is still there
# after a restart.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 540x960)

# The phones synchronise through their screenshots: one waits until the other has taken its picture.
lines() { printf '%s\n' "$@"; }
both() { lines "shot $1.png" "await ../$2/$1.png"; }  # PICTURE OTHER
say() { lines "tap chatBtn" "type \"$1\"" "key enter" "see messagePlayerWidget/message = \"$1\""; }
toChat() { lines settle "tap communityTab" "wait CommunityView"; }
fight() {  # OTHER
    lines "state match" "wait MatchWindow" "world match hand honey honey honey honey honey" "world match energy 10" "sleep 1.5" \
        "drag cards/deck[0] to 146,461 in 0.2" "see energyConsumer" "$(both played "$1")"
}
after() {  # SCORE
    lines "wait MatchResultWindow" "tap MatchResultWindow/closeBtn" "state lobby" "$(toChat)" "see duelWidget/result = \"$1\""
}
clan='{"name": "Fen Lanterns", "type": "Private", "country": "NL", "badgeFrameId": "shield", "badgeSymbolId": "frog", "badgeColor": "389"}'

play ann settle "world quiet 1" 'world player {"name": "Annika"}' "world give Experience 100" "world as Annika CreateClan $clan" settle
play bob settle 'world player {"name": "Bobbin"}'

launch ann "$(toChat)" "await ../bob/applied.png" 'see CommunityView/pendingBadge/numberText = "1"' "tap clanProfileBtn" \
    "tap pendingBtn" 'tap pendingList/"Bobbin"' "tap accept" "see noApplicants" "wait PopupClanProfil" back "wait CommunityView" \
    'see onlineMembers = "2/2"' "$(say "Welcome!")" "shot welcomed.png" \
    "await ../bob/answered.png" 'see messageWidget/message = "Thank you."' 'see messagePlayerWidget/counter = "1"' \
    "tap inputBar/duelBtn" "tap duelButton" "see requestingGroup" "shot asked.png" \
    "$(fight bob)" "world match health 1 hero 0" "$(after "3 : 0")" \
    "await ../bob-gone" "world skip 300" 'see onlineMembers = "1/2"'
launch bob "$(toChat)" "tap joinBtn" "tap searchByName" "tap searchText" 'type "Fen Lant"' 'tap resultList/"Fen Lanterns"' \
    "tap PopupClanProfil/joinBtn" 'see waitingName = "Fen Lanterns"' "shot applied.png" \
    "await ../ann/welcomed.png" 'see messageWidget/message = "Welcome!"' settle 'see onlineMembers = "2/2"' \
    "tap messageWidget/btnReaction" "tap reactionList[0]/button" "see messageWidget/ownMark" "$(say "Thank you.")" "shot answered.png" \
    "await ../ann/asked.png" "tap duelWidget/duelBtn" "$(fight ann)" "$(after "0 : 3")"
finish bob
touch "$data/bob-gone"
finish ann

play bob "$(toChat)" 'see messageWidget/message = "Welcome!"' "see messageWidget/ownMark" \
    'see messagePlayerWidget/message = "Thank you."' 'see duelWidget/result = "0 : 3"' "shot again.png"
