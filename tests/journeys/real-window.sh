#!/usr/bin/env bash
# Uses a real mouse and keyboard on a desktop of 1920 x 1080. It tests the terms in a maximised window, the typed login,
# the player's name, and reminders while the window is minimised. Then cards are dragged in a training, and a ranked
# match is played with the keyboard. The game's own steps check the results and prepare the matches.
source "$(dirname "$0")/journey.bash"
unset DISPLAY WAYLAND_DISPLAY SDL_VIDEODRIVER
export ALSOFT_DRIVERS=null
phone=$data/phone

prepare unseen "sleep 1"
XDG_RUNTIME_DIR=$data fails "there is no display" "${start[@]}"

Xvfb -displayfd 3 -screen 0 1920x1080x24 -nolisten tcp -noreset 3>"$data/display" >"$data/desktop.log" 2>&1 &
eventually test -s "$data/display"
DISPLAY=:$(cat "$data/display")
export DISPLAY
cat >"$data/desktop.xml" <<'END'
<openbox_config xmlns="http://openbox.org/3.4/rc">
  <theme><animateIconify>no</animateIconify></theme>
  <keyboard><keybind key="F11"><action name="Maximize"/></keybind></keyboard>
</openbox_config>
END
XDG_CACHE_HOME=$data openbox --sm-disable --config-file "$data/desktop.xml" --startup "touch $data/desktop" >>"$data/desktop.log" 2>&1 &
eventually test -e "$data/desktop"

mkdir -p "$phone/Data"
echo '{"tutorial": {"step": 5}}' >"$phone/playerdoc.json"
echo "typedlogin=true" >"$phone/Data/device-settings.txt"

begun=("state match" "world match rest" "world match skip 7" "wait MatchWindow"
    "world match hand heron frog frog frog frog" "world match energy 5" "sleep 1.5")
won=("world match health 1 hero 0" "wait MatchResultWindow" "where closeBtn")
training=("where deckTab deck" "where heroBtn heroes" "where heroList/commando offered" "where tryBtn try"
    "where btnStart start" "${begun[@]}" "where 400,400 field"
    "where cards/deck[0] card" "see unitName" "shot held.png" "await back" "gone unitName" "sleep 1"
    "where cards/deck[0] again" "see unitName" "where cards/deck[1] above" 'see energyConsumer = "-3"'
    "where 560,300 meadow" "see flee" "where 229,880 tower" "see attack" "shot attacks.png" "${won[@]} trained"
    "where PopupCardInfo/tryBtn card-open" "where PopupHeroSelection/heroList/commando heroes-open")
ranked=("where menuBtn menu" "where optionsBtn options" 'where "Tapping" tapping'
    "world search 0" "where battleTab home" "where battleBtn battle" "${begun[@]}"
    "where cards/deck[0] dealt" "see costIndicator" "sleep 0.5" "shot chosen.png"
    "where 400,400 ground" 'see energyConsumer = "-3"' "${won[@]} done"
    "state lobby" settle 'see medals/amountTxt = "30"' "shot lobby.png")
prepare phone "wait PopupPrivacy" "shot opened.png" "await maximised" "sleep 0.5" "shot maximised.png" \
    "where acceptBtn accept" "wait LoginWindow" "where UsernameFied name" 'see UsernameFied = "Cave Vixen"' \
    "where LoginBtn login" "state lobby" \
    "wait PopupName" "where nameInput naming" 'see nameInput = "Reed Runner"' "where validateBtn validate" \
    "gone PopupName" "world veteran" "await restored" settle "${training[@]}" "${ranked[@]}"
"${start[@]}" &
playing=$!

made() {  # FILE
    kill -0 $playing 2>/dev/null || fail "the game has ended"
    test -e "$phone/$1"
}
go() {  # FILE of a step "where"
    eventually made "$1"
    read -r x y <"$phone/$1"
    xdotool mousemove --window "$window" "$x" "$y"
}
click() { go "$1" && xdotool click 1; }
carry() {  # FILE FILE: from one to the other, and holds it there
    go "$1" && xdotool mousedown 1 mousemove_relative -- 0 -60
    go "$2"
}
write() {  # TEXT FILE: types, and succeeds if the game has read it all: letters are lost until the field asks for them
    xdotool key ctrl+a
    xdotool type "$1"
    for _ in {1..10}; do
        made "$2" && return
        sleep 0.1
    done
    return 1
}
hidden() { ! xdotool search --onlyvisible --name '^Mirevale$' >/dev/null; }
active() { [ "$(xdotool getactivewindow 2>/dev/null)" = "$window" ]; }
measure() { eval "$(xdotool getwindowgeometry --shell "$window")"; }
maximise() { xdotool key F11 && measure && [ "$WIDTH" -gt 1900 ]; }

eventually made opened.png
window=$(xdotool search --onlyvisible --name '^Mirevale$')
measure
[ $((Y + HEIGHT)) -le 1080 ] || fail "the window ends at $((Y + HEIGHT)), below the desktop"

eventually maximise
touch "$phone/maximised"
click accept
click name
eventually write "Cave Vixen" login
click login
click naming
eventually write "Reed Runner" validate
xdotool key Return

reminders_wait() { grep -qs '"title"' "$phone/notifications.json"; }
none_wait() { ! reminders_wait; }
eventually grep -q RegisterNotifications "$phone/preferences.json"
xdotool windowminimize --sync "$window"
eventually reminders_wait
xdotool windowactivate --sync "$window"
eventually none_wait
touch "$phone/restored"

# When the window is minimised, the dragged card returns to the hand. Afterwards it can be dragged again.
for place in deck heroes offered try start; do click $place; done
carry card field
eventually made held.png
xdotool windowminimize "$window"
eventually hidden
xdotool mouseup 1 windowactivate "$window"
eventually active
touch "$phone/back"
carry again field
eventually made above
xdotool mouseup 1
for place in meadow tower trained; do click $place; done
for popup in card-open heroes-open; do eventually made $popup && xdotool key Escape; done

for place in menu options tapping; do click $place; done
xdotool key Escape
for place in home battle; do click $place; done
eventually made dealt
xdotool key 1
for place in ground done; do click $place; done
wait $playing
grep -q '"Cave Vixen"' "$phone/preferences.json" || fail "he logged in by another name"
