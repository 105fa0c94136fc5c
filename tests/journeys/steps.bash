# steps.bash GAME DATA FILE: runs a journey that is one steps file.
source "$(dirname "$0")/journey.bash"
read -ra options <<<"$(sed -n 's|^# \./play ||p' "$3")"
grep -q PopupPrivacy "$3" || options+=(--returning)
"$game" --headless --fast --data "$data" "${options[@]}" --steps "$3"
