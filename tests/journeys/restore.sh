#!/usr/bin/env bash
# A player ties his account to an identity, starts on another phone as somebody new, and finds his account by that
# identity. There it is still his at the next start. What looks like markup is a part of his name.
source "$(dirname "$0")/journey.bash"

accept=("config immutable_connect_popup None" "wait PopupPrivacy" "tap acceptBtn")
play first "${accept[@]}" \
    "wait LobbyWindow" "tap eventsTab" 'world player {"name": "<b>Moss", "level": 4, "medals": 120}' 'see "<b>Moss"' \
    "tap TournamentsView/secureButton" "wait PopupSecureAccount" "shot secure.png" \
    "tap googleButton" "wait PopupIdentities" "shot identity.png" "tap alder" \
    "wait LobbyWindow" "shot secured.png"
play second "${accept[@]}" "wait LobbyWindow" "tap eventsTab" 'see "Newcomer"' "shot newcomer.png" \
    "tap TournamentsView/restoreButton" "wait PopupRestoreAccount" "shot restore.png" \
    "tap googleButton" "wait PopupIdentities" "tap alder" \
    "wait PopupQueryMessage" 'see "<b>Moss, level 5, with 120 medals"' "shot question.png" "tap yesButton" \
    "wait PopupQueryMessage" 'see "You would lose it"' "shot warning.png" "tap yesButton" \
    "state login" "wait LobbyWindow" "tap eventsTab" 'see "<b>Moss"' "shot restored.png"
play second "wait LobbyWindow" "tap eventsTab" 'see "<b>Moss"'
