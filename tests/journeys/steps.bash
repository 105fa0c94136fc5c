# steps.bash GAME DATA FILE: runs a journey that consists of a single steps file.
source "$(dirname "$0")/journey.bash"
read -ra options <<<"$(sed -n 's|^# \./play ||p' "$3")"
grep -q PopupPrivacy "$3" || options+=(--returning)
# A quarter of the pixels halves the time. Journeys with points in pixels keep the full size.
if [[ ${options[*]} != *--size* ]] && ! grep -qE '^(tap|press|move|drag) .*[0-9]+,[0-9]+' "$3"; then
    options+=(--size 540x960)
fi
fast "$game" --data "$data" "${options[@]}" --steps "$3"
