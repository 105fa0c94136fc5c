#!/usr/bin/env bash
# typed-login.sh GAME DATA PLAYERS: a developer logs in by name, with no identity on the device. In the build for players
# (PLAYERS is ON) the same setting does nothing.
set -euo pipefail
game=$1 data=$2 players=$3
rm -rf "$data"
mkdir -p "$data/Data"
echo "typedlogin=true" >"$data/Data/device-settings.txt"
steps=("wait LoginWindow" "tap LoginBtn" 'see "Empty User Name"' "shot asked.png" "tap UsernameFied" 'type "Mira"' "tap LoginBtn")
[ "$players" != ON ] || steps=()
printf '%s\n' "${steps[@]}" "wait LobbyPage" "sleep 1" "quit" >"$data/journey.steps"
timeout 100 "$game" --headless --fast --returning --data "$data" --steps "$data/journey.steps"
