#!/usr/bin/env bash
# mishaps.sh GAME DATA: a visit to another world costs no account; a killed game's leftovers go; a damaged world and a
# misspelt step end the game with a line that says so.
set -euo pipefail
game=$1 data=$2
rm -rf "$data"
mkdir -p "$data/phone"
start() {  # OPTIONS STEP…
    printf '%s\n' "${@:2}" >"$data/journey.steps"
    # shellcheck disable=SC2086
    timeout 100 "$game" --headless --fast --returning --data "$data/phone" $1 --steps "$data/journey.steps"
}
fails_with() {  # TEXT OPTIONS STEP…
    local status=0
    start "${@:2}" >"$data/log" 2>&1 || status=$?
    [ $status = 1 ] && grep -q "$1" "$data/log" || { echo "status $status, expected 1 and '$1':"; cat "$data/log"; exit 1; }
}

touch "$data/phone/preferences.json.999999999-3.tmp" "$data/phone/notes.tmp"
start "" "state lobby" "quit"
[ "$(cd "$data/phone" && echo ./*.tmp)" = ./notes.tmp ]

cp "$data/phone/identity.json" "$data/first.json"
start "--world $data/other" "state lobby" "quit"
start "--world $data/phone/Data/world/" "state lobby" "quit"
cmp "$data/phone/identity.json" "$data/first.json"

fails_with tpa --gallery "tpa button"

sqlite3 "$data/phone/Data/world/world.db" "update records set text = substr(text, 1, 9) where tab = 'server'"
fails_with "exception: " "" "state lobby"
