#!/usr/bin/env bash
# A developer logs in by name, with no identity on the device. In the build for players the same setting does nothing.
source "$(dirname "$0")/journey.bash"
mkdir -p "$data/phone/Data"
echo "typedlogin=true" >"$data/phone/Data/device-settings.txt"
options=(--returning)

steps=("wait LoginWindow" "tap LoginBtn" 'see "Empty User Name"' "shot asked.png" "tap UsernameFied" 'type "Tom"'
    "key ctrl+a" 'type "Mirax"' "key backspace" 'see UsernameFied = "Mira"' "tap LoginBtn")
[ "${PLAYERS:-}" != ON ] || steps=()
play phone "${steps[@]}" "settle"
