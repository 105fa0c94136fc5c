#!/usr/bin/env bash
# Every switch is stored for the next start, and the next match uses the chosen control scheme. On a PC there is a third
# scheme, and texts say "click".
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
    [ "${PLAYERS:-}" = ON ] || grep -q "opening in the browser: https://www.mirevale.example/$page/" "$data/said" || fail "$page didn't open"
done

[ "${PLAYERS:-}" = ON ] || play phone "settle" "world match start Training moonpool" "state match" "world match rest" \
    "world match skip 7" "wait MatchWindow" "world match hand heron frog frog frog frog" "world match energy 10" "sleep 1.5" \
    "tap cards/deck[0]" "see costIndicator" "tap 400,900" 'see energyConsumer = "-3"' \
    "world match health 1 hero 0" "wait MatchResultWindow" "tap closeBtn" "state lobby"

mkdir -p "$data/phone/Data"
echo "pc=true" >>"$data/phone/Data/device-settings.txt"
steps=("${open[@]}" "see sound is off" "see music is off" "see vibration is off" "see fps is on" "see damage is on"
    "see languageFiltering is off" 'tap "Mouse"' "sleep 0.5" "shot pc.png" "back")
[ "${PLAYERS:-}" = ON ] || steps+=("world give Experience 70" "wait PopupLevelUp" 'see "Click to continue"')
play phone "${steps[@]}"
kept '"controlScheme":3'
kept '"label":"Moveyourhero"'
