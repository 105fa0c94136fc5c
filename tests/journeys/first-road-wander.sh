#!/usr/bin/env bash
# long
# Whatever a new player taps in the two visits of the lobby, nothing needs the servers, and the guide still leads him to
# the next training.
source "$(dirname "$0")/journey.bash"
export GALLIUM_NOOP=1
options=(--size 270x480 --frame-rate 20)
for visit in 1 3; do
    for seed in ${SEEDS:-1 3}; do
        phone=visit$visit-$seed
        mkdir -p "$data/$phone"
        echo "{\"name\": \"Mira\", \"tutorial\": {\"step\": $visit}}" >"$data/$phone/playerdoc.json"
        play $phone "wait PopupPrivacy" "tap acceptBtn" "wait LobbyWindow" "wander $seed 60" "follow MatchWindow"
    done
done
