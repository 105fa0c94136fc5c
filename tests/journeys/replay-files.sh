#!/usr/bin/env bash
# long
# A replay file is kept as long as its entry in the battle log, in the player's own folder. No other files are left.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 270x480)
export GALLIUM_NOOP=1  # nobody looks

lines() { printf '%s\n' "$@"; }
enter() { lines "world match $1" "state match" "world match rest" "world match skip 8" "see timeField"; }
win() { lines "$(enter "start Ranking")" "world match health 1 hero 0" "wait MatchResultWindow" "${1:-see} replayBtn" "tap closeBtn" settle; }
replays() { (cd "$data/phone" && find . -name '*.gz' | sort); }
expect() { [ "$(replays)" = "$1" ] || fail "$2: $(replays)"; }

play phone settle "$(win)"
first=$(replays)
[[ $first =~ ^\./players/[^/]+/Replay/[0-9]+\.gz$ ]] || fail "one replay was expected: $first"

touch "$data/phone/$(dirname "$first")"/{replay,12345,../old}.gz
play phone settle "$(enter "watch Ranking")" "world match health 1 hero 0" "tap MatchSpectateResultWindow/closeBtn" settle \
    "$(enter "start Training")" "world error Unknown" "state Error"
expect "$first" "after a restart, a watched match and an error"

play phone "config feature_replay false" "see timeField" "world match health 1 hero 0" "wait MatchResultWindow" "gone replayBtn" \
    "tap closeBtn" settle "$(win gone)"
expect "$first" "with replays switched off"

mv "$data/phone/identity"*.json "$data"
play phone "config feature_replay true" settle "$(win)"
second=$(replays | grep -vxF "$first")
[ "$(dirname "$second")" != "$(dirname "$first")" ] || fail "two players share a folder: $second"
expect "$(lines "$first" "$second" | sort)" "with a second player"

mv "$data/identity"*.json "$data/phone"
play phone settle 'world player {"battlelogs": []}' "sleep 1"
expect "$second" "when the first player's log is empty"
