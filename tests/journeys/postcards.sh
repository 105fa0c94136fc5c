#!/usr/bin/env bash
# long
# The pictures for the README. To update them: cp build/release/journeys/postcards/phone/*.png docs
source "$(dirname "$0")/journey.bash"
options=(--returning --size 360x640)
world=

play phone settle "world quiet 1" "world medals 1420" 'world player {"gold": 2480, "gems": 310, "level": 6}' \
    "world give heron 4" "world give owl 2" "world give eel 3" "world give lotus 1" "world give boar 2" \
    "world chest 0 DewyChest" "world chest 1 MossyChest" "world give BattleTokens 40" settle \
    "sleep 1" "shot lobby.png" \
    "tap deckTab" "wait BattleDeck" "sleep 1" "shot deck.png" \
    "tap battleTab" "tap battlepassBtn" "wait BattlepassView" "sleep 1" "shot pass.png" "tap btnClose" \
    "tap slots[0]" "tap unlockBtn" "gone PopupChestInfo" "sleep 0.5" "world skip 40000" settle "tap slots[0]" "wait PopupChestOpen" \
    "tap cards[0]/flipBtn" "tap cards[1]/flipBtn" "sleep 1" "shot chest.png" settle \
    "world match start Ranking moonpool" "state match" "world match rest" "world match skip 7" "gone LoadingScreen" \
    "world match health 1 left 0" "world match health 0 right 400" \
    "world match put hive 0 4.4 13.6" "sleep 4" \
    "world match put frog 0 5.4 -2.5" "world match put heron 0 1.7 1.6" "world match put Rifleman 0 2.9 4" \
    "world match put eel 0 -3.3 3.4" "world match put boar 1 -1.2 0" "world match put tortoise 1 0.2 -4.6" \
    "world match put hedgehog 1 -6.3 -2.4" "world match put owl 1 -4 -1.2" "world match put crow 1 3 -6.6" \
    "world match hand frog owl lotus heron eel" "world match energy 8" "sleep 1.7" "shot match.png"
