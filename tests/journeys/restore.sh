#!/usr/bin/env bash
# long
# A player links his account to an identity, starts as a new player on another phone, and finds his account through that
# identity. It is still his at the next start there. Markup in his name is shown as plain text. Somebody else with his
# Play Games identity is asked whether he is that player, and gets a new account when he says no.
source "$(dirname "$0")/journey.bash"

accept=("config immutable_connect_popup None" "wait PopupPrivacy" "tap acceptBtn" "wait PopupQueryMessage" "tap yesButton" "wait PopupName")
to_options=("settle" "tap menuBtn" "tap optionsBtn" "wait PopupOptions")
play first "${accept[@]}" 'type "<b>Moss"' "tap validateBtn" "settle" 'world player {"level": 4, "medals": 120}' \
    "${to_options[@]}" "tap bindGoogle" "wait PopupIdentities" "shot identity.png" "tap alder" \
    "wait PopupLoading" "wait PopupOptions" "see bindGoogle is on" "shot secured.png" \
    "tap bindGPGS" "wait PopupIdentities" "tap alder" "wait PopupLoading" "wait PopupOptions" "see bindGPGS is on"
play second "${accept[@]}" 'type "Newcomer"' "tap validateBtn" "${to_options[@]}" "see bindGoogle is off" \
    "tap restoreButton" "wait PopupRestoreAccount" "shot restore.png" \
    "tap googleButton" "wait PopupIdentities" "tap alder" \
    "wait PopupQueryMessage" 'see "<b>Moss, level 5, with 120 medals"' "shot question.png" "tap yesButton" \
    "wait PopupQueryMessage" 'see "You will lose it"' "shot warning.png" "tap yesButton" \
    "state login" "${to_options[@]}" "see bindGoogle is on" "shot restored.png"
play second "${to_options[@]}" "see bindGoogle is on"

mkdir "$data/third"
echo '[{"key": "SOCIAL_USER_gpgs", "integer": null, "text": "gpgs-alder"}]' >"$data/third/preferences.json"
play third "wait PopupPrivacy" "tap acceptBtn" "wait PopupQueryMessage" 'see "is this you?"' "tap noButton" \
    'see "Skip the training?"' "tap yesButton" "wait PopupName"
