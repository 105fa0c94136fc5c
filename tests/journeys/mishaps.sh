#!/usr/bin/env bash
# A visit to another world must not lose an account, and neither must moving, emptying and restoring a world. Leftover
# files of a killed game are deleted. A damaged world and a misspelt step end the game with a clear message.
source "$(dirname "$0")/journey.bash"
options=(--returning) world=

mkdir "$data/phone"
touch "$data/phone/preferences.json.999999999-3.tmp" "$data/phone/notes.tmp"
play phone "state lobby"
[ "$(cd "$data/phone" && echo ./*.tmp)" = ./notes.tmp ]

cp "$data/phone/identity.json" "$data/first.json"
world=$data/other play phone "state lobby" 'world player {"gold": 4321}'
world=$data/phone/Data/world/ play phone "state lobby"
cmp "$data/phone/identity.json" "$data/first.json"

# A moved world still knows its player. An emptied one reports that it doesn't, until it is restored.
mv "$data/other" "$data/moved"
world=$data/moved
play phone settle 'see "4,321"'
mkdir "$data/kept"
mv "$data/moved/"world.db* "$data/kept"
play phone 'expect "UNKNOWN_TOKEN"' 'wait PopupMessage' 'see "know this player"' back settle 'gone "4,321"'
rm "$data/moved/"world.db*
mv "$data/kept/"world.db* "$data/moved"
play phone settle 'see "4,321"'
[ -z "$(find "$data" -name 'world.db*' -perm /077)" ] || fail "others can read the world"
world=

sqlite3 "$data/phone/Data/world/world.db" "update records set text = substr(text, 1, 9) where tab = 'server'"
fails "exception: " play phone "state lobby"

options=(--gallery)
fails tpa play phone "tpa button"
