#!/usr/bin/env bash
# A developer logs in by name, without an identity on the device. In the players' build this setting has no effect.
source "$(dirname "$0")/journey.bash"
mkdir -p "$data/phone/Data"
echo "typedlogin=true" >"$data/phone/Data/device-settings.txt"
options=(--returning)

steps=("wait LoginWindow" "tap LoginBtn" 'see "Empty User Name"' "shot asked.png" "tap UsernameFied" 'type "Tom"'
    "key ctrl+a" 'type "Mirax"' "key backspace" 'see UsernameFied = "Mira"' "tap LoginBtn")
[ "${PLAYERS:-}" != ON ] || steps=()
play phone "${steps[@]}" "settle"
