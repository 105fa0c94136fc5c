#!/usr/bin/env bash
# Every switch is kept for the next start. On a PC there is a third way to play cards, and texts speak of clicks.
source "$(dirname "$0")/journey.bash"
options=(--returning)
open=("settle" "tap menuBtn" "tap optionsBtn" "wait PopupOptions")
kept() { tr -d ' \n' < <(cat "$data"/phone/*.json "$data"/phone/*/*.json 2>/dev/null) | grep -cF "$1" >/dev/null || fail "$1 wasn't kept"; }

play phone "${open[@]}" "shot options.png" 'gone "Mouse"' "see sound is on" "see fps is off" \
    "tap sound" "tap music" "tap vibration" "tap fps" "tap damage" "tap languageFiltering" 'tap "Tapping"' \
    "tap supportButton" "tap privacyButton" "tap termsButton" "back" "wait LobbyWindow" 2>&1 | tee "$data/said"
for value in '"lowFps":true' '"showDamage":true' '"vibration":false' '"languageFiltering":false' '"controlScheme":2'; do
    kept "$value"
done
for page in support privacy terms; do
    [ "${PLAYERS:-}" = ON ] || grep -q "opens https://www.mirevale.example/$page/" "$data/said" || fail "$page didn't open"
done

mkdir -p "$data/phone/Data"
echo "pc=true" >>"$data/phone/Data/device-settings.txt"
steps=("${open[@]}" "see sound is off" "see music is off" "see vibration is off" "see fps is on" "see damage is on"
    "see languageFiltering is off" 'tap "Mouse"' "sleep 0.5" "shot pc.png" "back")
[ "${PLAYERS:-}" = ON ] || steps+=("world give Experience 70" "wait PopupLevelUp" 'see "Click to go on"')
play phone "${steps[@]}"
kept '"controlScheme":3'
kept '"label":"Moveyourhero"'
