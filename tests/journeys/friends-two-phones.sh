#!/usr/bin/env bash
# long
# One phone shares its link, and another one starts with it. The players duel, and then one of them leaves.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 270x480)

lines() { printf '%s\n' "$@"; }
friends_tab() { lines "tap communityTab" "tap friendsToggle" "wait PopupInviteFriends"; }
logged() {  # OWN OTHER'S
    lines "tap MatchResultWindow/closeBtn" "state lobby" settle "tap battleTab" "tap profileBtn" "tap battlelogBtn" \
        'see matches[0]/matchType = "Friendly duel"' "see matches[0]/scores[0] = \"$1\"" "see matches[0]/scores[1] = \"$2\""
}

launch ann settle "world quiet 1" 'world player {"name": "Ann"}' "$(friends_tab)" "tap btnInvite" "await ../bob/listed.png" \
    'see questProgress/amountTxt = "1/4"' back 'see onlineFriends = "1/1"' 'tap friendList/"Bob"' "tap duel" \
    'see "Waiting for an opponent"' "shot asked.png" "await ../bob/accepted.png" "state match" "wait MatchWindow" \
    "world match health 1 hero 0" "$(logged 3 0)" 'see matches[0]/red[0]/playerName = "Bob"' settle "$(friends_tab)" back \
    "await ../left" "world skip 31" 'see onlineFriends = "0/1"' "see friendList/offline"
eventually grep -q "shares http" "$data/ann.log"

options+=(--link "$(grep -oP 'shares \K[^ ]+' "$data/ann.log")")
launch bob "settle PopupMessage" 'see "You have a new friend!"' settle 'world player {"name": "Bob"}' "$(friends_tab)" back \
    'see onlineFriends = "1/1"' 'see friendList/"Ann"' "tap battleTab" "gone CommunityView" "shot listed.png" \
    "await ../ann/asked.png" "see matchRequestHighlight" "tap communityTab" "wait PopupInviteFriends" back "tap acceptBtn" \
    "state match" "shot accepted.png" "wait MatchResultWindow" "$(logged 0 3)" 'see matches[0]/red[0]/playerName = "Ann"'
finish bob
touch "$data/left"
finish ann
