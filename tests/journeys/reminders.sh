#!/usr/bin/env bash
# A player who agrees to notifications is reminded when his chest is ready, and all reminders are cancelled when he
# returns. A player who declines gets none.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 540x960)
for phone in yes no; do
    mkdir -p "$data/$phone/Data"
    echo "pushtoken=late" >"$data/$phone/Data/device-settings.txt"
done
unlock=("settle" "world chest 0 MossyChest" "tap slots[0]" "tap unlockBtn" "wait PopupQueryMessage" 'see "Reminders"' "shot asked.png")
waiting() { grep -qs '"title"' "$data/$1/notifications.json"; }

prepare yes "${unlock[@]}" "tap yesButton" "settle" "world skip 10770" "sleep 1" "pause" 'see "Your Mossy Chest is unlocked"' \
    "sleep 0.5" "shot banner.png" "resume" "where menuBtn resumed" "await looked"
"${start[@]}" --headless --fast &
eventually test -e "$data/yes/resumed"
! waiting yes || fail "reminders wait although he is back"
touch "$data/yes/looked"
wait $!
waiting yes || fail "the game has ended without reminders"

play no "${unlock[@]}" "tap noButton" "settle" "pause"
! waiting no || fail "he has said no"
rm "$data/no/Data/device-settings.txt"
play no "settle" "pause"
! waiting no || fail "he has said no at an earlier start"
