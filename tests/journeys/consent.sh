#!/usr/bin/env bash
# consent.sh GAME DATA: who refuses the terms leaves the game and is asked again at the next start; who accepts them is
# never asked again. The game may not be translated into the language of the device.
set -euo pipefail
game=$1 data=$2
rm -rf "$data"
mkdir -p "$data"
start() {
    printf '%s\n' "$@" >"$data/journey.steps"
    LC_ALL=$language timeout 100 "$game" --headless --fast --data "$data" --steps "$data/journey.steps"
}

language=de_DE.UTF-8
start "wait PopupPrivacy" "shot asked.png" "back" "wait LobbyPage"  # it ends before it gets there
start "wait PopupPrivacy" "shot asked-again.png" "tap 540,60" "tap privacyBtn" "tap acceptBtn" "wait LobbyPage" \
    "quit"
language=ar
start "wait LobbyPage" "shot not-asked.png" "quit"
