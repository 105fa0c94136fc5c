# steps.bash GAME DATA FILE: runs a journey that is one steps file.
source "$(dirname "$0")/journey.bash"
read -ra options <<<"$(sed -n 's|^# \./play ||p' "$3")"
grep -q PopupPrivacy "$3" || options+=(--returning)
# A quarter of the pixels take half the time, too. Points in pixels are those of the full size.
if [[ ${options[*]} != *--size* ]] && ! grep -qE '^(tap|press|move|drag) .*[0-9]+,[0-9]+' "$3"; then
    options+=(--size 540x960)
fi
fast "$game" --data "$data" "${options[@]}" --steps "$3"
