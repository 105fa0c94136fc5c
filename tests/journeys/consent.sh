#!/usr/bin/env bash
# A player who refuses the terms leaves the game, and is asked again at the next start. After accepting them he is never
# asked again. The question is in the device's language.
source "$(dirname "$0")/journey.bash"

LC_ALL=de_DE.UTF-8 play phone "wait PopupPrivacy" "shot asked.png" "back" "ends"
options=(--language ar --size 1920x1080)
play phone "wait PopupPrivacy" "shot asked-again.png" "tap 400,20" "tap privacyBtn" \
    "tap acceptBtn" "wait PopupQueryMessage" "tap yesButton" "wait PopupName" 'type "Mira"' "key enter" "settle"
options=()
play phone "settle" "shot not-asked.png"
