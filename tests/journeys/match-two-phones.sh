#!/usr/bin/env bash
# Two phones meet in a match, and one of them is killed in the middle of it. Two others are partners.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 540x960)

# Phones keep in step by their pictures: one waits until the other has taken it.
lines() { printf '%s\n' "$@"; }
both() { lines "shot $1.png" "await ../$2/$1.png"; }  # PICTURE OTHER
meet() {                                              # TYPE OTHER
    lines settle "world search 4" "$(both lobby "$2")" "world match search $1" "state match" "world match rest" "wait MatchWindow"
}
hold() { lines "world match hand $1 $1 $1 $1 $1" "world match energy 10" "sleep 1.5"; }

# Each puts honey on his left, below, and finds the other's on his right, above.
greet() {
    lines "$(meet Ranking "$1")" "$(hold honey)" "drag cards/deck[0] to 146,461 in 0.2" "see energyConsumer" "$(both played "$1")" \
        "sleep 3" "tap 394,625" "see \"Can't attack that!\"" "$(both found "$1")" \
        "tap toggleButton" "tap emotesBtn[0]" "see messageWidgetPerTeam[1]/sticker" "$(both emotes "$1")"
}
launch ann "$(greet bob)" "await ../killed" "world match health 0 left 0" "world match health 1 left 0" "world match health 1 right 0" \
    "sleep 2" "shot alone.png" "await ../bob/back.png" "world match health 1 hero 0" "state lobby"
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
launch bob "wait MatchWindow" 'see scoreWidget/"2"' 'see scoreWidget/"1"' "$(hold heron)" "drag cards/deck[0] to 146,461 in 0.2" \
    'see energyConsumer = "-3"' "shot back.png" "state lobby"
for phone in ann bob cat dan; do finish $phone; done
