#!/usr/bin/env bash
# A visit to another world costs no account; a killed game's leftovers go; a damaged world and a misspelt step end the
# game with a line that says so.
source "$(dirname "$0")/journey.bash"
options=(--returning) world=

mkdir "$data/phone"
touch "$data/phone/preferences.json.999999999-3.tmp" "$data/phone/notes.tmp"
play phone "state lobby"
[ "$(cd "$data/phone" && echo ./*.tmp)" = ./notes.tmp ]

cp "$data/phone/identity.json" "$data/first.json"
world=$data/other play phone "state lobby"
world=$data/phone/Data/world/ play phone "state lobby"
cmp "$data/phone/identity.json" "$data/first.json"

sqlite3 "$data/phone/Data/world/world.db" "update records set text = substr(text, 1, 9) where tab = 'server'"
fails "exception: " play phone "state lobby"

options=(--gallery)
fails tpa play phone "tpa button"
