#!/usr/bin/env bash
# typed-login.sh GAME DATA: a developer logs in by name, with no identity on the device.
set -euo pipefail
game=$1 data=$2
rm -rf "$data"
mkdir -p "$data/Data"
echo "typedlogin=true" >"$data/Data/device-settings.txt"
printf '%s\n' "wait LoginWindow" "tap LoginBtn" 'see "Empty User Name"' "tap UsernameFied" 'type "Mira"' "tap LoginBtn" \
    "wait LobbyPage" "sleep 1" "quit" >"$data/journey.steps"
timeout 100 "$game" --headless --fast --returning --data "$data" --steps "$data/journey.steps"
