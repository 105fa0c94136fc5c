#!/usr/bin/env bash
# Two phones meet in a match, and one of them is killed during the match. Two others are teammates.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 540x960)

# The phones synchronise through their screenshots: one waits until the other has taken its picture.
lines() { printf '%s\n' "$@"; }
both() { lines "shot $1.png" "await ../$2/$1.png"; }  # PICTURE OTHER
meet() {                                              # TYPE OTHER
    lines settle "world search 20" "$(both lobby "$2")" "world match search $1" "state match" "world match rest" "wait MatchWindow"
}
hold() { lines "world match hand $1 $1 $1 $1 $1" "world match energy 10" "sleep 1.5"; }

# Each player puts honey at the lower left, and sees the other player's honey at the upper right. His hero sets out for it
# and is called back.
greet() {
    lines "$(meet Ranking "$1")" "$(hold honey)" "drag cards/deck[0] to 146,461 in 0.2" "see energyConsumer" "$(both played "$1")" \
        "sleep 3" "tap 394,625" "see \"Can’t attack that!\"" "tap 270,300" "$(both found "$1")" \
        "tap toggleButton" "tap emotesBtn[0]" "see messageWidgetPerTeam[1]/sticker" "$(both emotes "$1")"
}
result() {  # WORD OWN OTHER'S
    lines "wait MatchResultWindow" "see \"$1\"" "see playerWidget/score/amountTxt = \"$2\"" "see opponent/score/amountTxt = \"$3\"" \
        "shot result.png" "tap MatchResultWindow/closeBtn" "state lobby"
}
launch ann "$(greet bob)" "await ../killed" "world match health 0 left 0" "world match health 1 left 0" \
    "world match health 0 hero 1" "world match health 1 hero 1" "sleep 2" "shot alone.png" "await ../bob/back.png" "$(result Defeat 1 3)"
launch bob "$(greet ann)" "await never"

world=$data/other-world
launch cat "$(meet Ranked2vs2 dan)" "$(hold heron)" "press cards/deck[1]" "move 146,461 in 0.2" "await ../dan/ghost.png" \
    "move 146,100 in 0.2" release "await ../dan/no-ghost.png"
launch dan "$(meet Ranked2vs2 cat)" 'see cardPlacer/unitName' "shot ghost.png" "gone cardPlacer/unitName" "shot no-ghost.png"
world=$data/world

eventually test -e "$data/ann/emotes.png" -a -e "$data/bob/emotes.png"
kill -KILL "$(cat "$data/bob.pid")"
touch "$data/killed"
eventually test -e "$data/ann/alone.png"
launch bob "wait MatchWindow" 'see playerScore = "1"' 'see opponantScore = "1"' "$(hold cloudburst)" "shot back.png" \
    "world match health 0 hero 1" "world match health 1 hero 1" "drag cards/deck[0] to 270,792 in 0.2" "$(result Victory! 3 1)"
for phone in ann bob cat dan; do finish $phone; done
