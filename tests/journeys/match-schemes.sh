#!/usr/bin/env bash
# In each control scheme, a card is taken back and another one is played. The last match uses a real mouse.
source "$(dirname "$0")/journey.bash"
options=(--returning)
world=
begin=(settle "world match start Training moonpool" "state match" "world match rest" "world match skip 7" "wait MatchWindow"
    "world match hand heron frog frog frog frog" "world match energy 10" "sleep 1.5")
played='see energyConsumer = "-3"'

with() {  # SCHEME: a phone whose player has chosen it
    play "$1" settle
    sed -i -E "s/\"controlScheme\":[0-9]/\"controlScheme\":$1/" "$data/$1"/players/*.json
}

with 2  # select, then press on the field
play 2 "${begin[@]}" "tap cards/deck[0]" "see costIndicator" "tap cards/deck[0]" "gone costIndicator" \
    "tap cards/deck[0]" "press 400,900" "see unitName" release "$played" "gone costIndicator"
with 3  # mouse
play 3 "${begin[@]}" "key 1" "move 400,900" "see unitName" rightclick "gone unitName" \
    "tap cards/deck[0]" "tap 400,900" "$played"
with 4  # drag or tap
play 4 "${begin[@]}" "press cards/deck[0]" "move 400,900 in 0.2" "see unitName" "move 400,250 in 0.2" release \
    "gone costIndicator" "sleep 1" 'see energyValue = "10"' "tap cards/deck[0]" "$played"

unset WAYLAND_DISPLAY SDL_VIDEODRIVER
Xvfb -displayfd 3 -screen 0 600x700x24 -nolisten tcp -noreset 3>"$data/display" >"$data/desktop.log" 2>&1 &
eventually test -s "$data/display"
DISPLAY=:$(cat "$data/display")
export DISPLAY ALSOFT_DRIVERS=null
prepare real "${begin[@]}" "where cards/deck[0] card" "see unitName" "where cards/deck[1] held" "$played"
"${start[@]}" --size 360x640 &
playing=$!
eventually test -s "$data/real/card"
read -r x y <"$data/real/card"
window=$(xdotool search --onlyvisible --name '^Mirevale$')
xdotool mousemove --window "$window" "$x" "$y" mousedown 1 sleep 0.2 mousemove_relative -- 20 -100 sleep 0.2 mousemove_relative -- 20 -80
eventually test -s "$data/real/held"
xdotool mouseup 1
wait $playing
