#!/usr/bin/env bash
# long
# Wherever a new player leaves the tutorial, he continues there at the next start. A lost training is repeated, and a
# visit of the lobby can be skipped. The friend's link that brought him is answered when he has players around him.
source "$(dirname "$0")/journey.bash"
options=(--size 360x640 --frame-rate 20)
document=$data/phone/playerdoc.json

is_at() { grep -q "\"tutorial\": *{\"step\": *$1," "$document" || fail "he should be at step $1"; }
put_at() { echo "{\"name\": \"Mira\", \"tutorial\": {\"step\": $1}}" >"$document"; }
asked=("wait PopupQueryMessage" "tap noButton")
opens_chest=("follow PopupChestOpen" "tap flipAllButton" "settle")

play phone "link mirevale://addfriend?deep_link_value=addfriend&inviteId=worn" "wait PopupPrivacy" "tap acceptBtn" \
    "${asked[@]}" "wait FtueDialogs"
is_at 0
echo '{"tutorial": {"step": 3' >"$document"
play phone 'expect "playerdoc.json"' "${asked[@]}" "follow MatchResultWindow"
is_at 1
play phone "${opens_chest[@]}"
play phone 'see "a second copy"' "follow PopupCardUpgrade" "settle"
play phone 'see "To battle!"' "follow battleBtn" "press battleBtn" "release" "tap 180,210" "wait FtueDialogs"
is_at 2
put_at 4
play phone "sleep 500" 'see resultText = "Defeat"' "tap MatchResultWindow/closeBtn" "wait FtueDialogs"
is_at 4
play phone "follow MatchResultWindow"
is_at 5
play phone "settle PopupMessage" 'see "This invitation is not valid."'

for visit in 1 3; do
    document=$data/visit$visit/playerdoc.json
    mkdir -p "$data/visit$visit"
    put_at $visit
    play visit$visit "wait PopupPrivacy" "tap acceptBtn" "settle" "tap skipTutorial" "state login" "state lobby"
    is_at $visit
done
