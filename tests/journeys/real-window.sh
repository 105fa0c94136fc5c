#!/usr/bin/env bash
# A real mouse and keyboard on a desktop of 1920 x 1080: the consent in a maximised window, the typed login, the player's
# name; and reminders wait while the window is minimised. The game's steps only watch.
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
prepare phone "wait PopupPrivacy" "shot opened.png" "await maximised" "sleep 0.5" "shot maximised.png" \
    "where acceptBtn accept" "wait LoginWindow" "where UsernameFied name" "await typed" \
    'see UsernameFied = "Cave Vixen"' "where LoginBtn login" "state lobby" \
    "wait PopupName" "where nameInput naming" "await named" 'see nameInput = "Reed Runner"' "where validateBtn validate" \
    "gone PopupName" "await restored"
"${start[@]}" &
playing=$!

made() {  # FILE
    kill -0 $playing 2>/dev/null || fail "the game has ended"
    test -e "$phone/$1"
}
click() {  # FILE of a step "where"
    eventually made "$1"
    read -r x y <"$phone/$1"
    xdotool mousemove --window "$window" "$x" "$y" click 1
}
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
sleep 1  # text comes only once the field has asked for it
xdotool type "Cave Vixen"
touch "$phone/typed"
click login
click naming
sleep 1
xdotool type "Reed Runner"
touch "$phone/named"
eventually made validate
xdotool key Return

reminders_wait() { grep -qs '"title"' "$phone/notifications.json"; }
none_wait() { ! reminders_wait; }
eventually grep -q RegisterNotifications "$phone/preferences.json"
xdotool windowminimize --sync "$window"
eventually reminders_wait
xdotool windowactivate --sync "$window"
eventually none_wait
touch "$phone/restored"
wait $playing
grep -q '"Cave Vixen"' "$phone/preferences.json" || fail "he logged in by another name"
