#!/usr/bin/env bash
# long
# After three wins in a row the player is asked how he likes the game, and after answering never again.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 360x640)
win=("world match start Ranking" "state match" "world match rest" "world match skip 7" "wait MatchWindow" "world match health 1 hero 0" "wait MatchResultWindow" "tap closeBtn" "state lobby")
three=("settle" "${win[@]}" "settle" "${win[@]}" "settle" "${win[@]}")

play likes "${three[@]}" "settle PopupRating" "shot asked.png" "tap yesButton" "see ReviewSheet" "shot review.png" "tap star5" \
    "gone ReviewSheet" "settle" "${win[@]}" "settle" 2>&1 | tee "$data/said"
! grep -q "answers PopupRating" "$data/said" || fail "he was asked too early, or again"

play dislikes 'settle' 'world player {"name": "A&B =C"}' "${three[@]}" "settle PopupRating" 'see "A&B =C"' "tap noButton" \
    'see "do better"' "sleep 1" "tap PopupQueryMessage/yesButton" "settle" 2>&1 | tee "$data/said"
grep -qF "support/new/?id_name=A%26B%20%3DC&country=" "$data/said" || fail "the support desk didn't open"
grep -q dislike "$data/dislikes/preferences.json" || fail "his answer wasn't kept"
