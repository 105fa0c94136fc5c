#!/usr/bin/env bash
# downloads.sh GAME CONTENT DATA: a game that has to download most of its content is killed in the middle of that, starts
# again, and finds the first mirror cutting off its files. In the end everything is there, and whole.
set -euo pipefail
game=$1 content=$2 data=$3 cache=$3/AssetBundles
rm -rf "$data"
mkdir -p "$data"

printf '%s\n' "state intro" "world bandwidth 20" "sleep 100" >"$data/first.steps"
"$game" --returning --headless --data "$data" --content "$content" --steps "$data/first.steps" >"$data/first.log" 2>&1 &
for _ in $(seq 200); do
    sleep 0.1
    kill -STOP $!  # or the download may end between this look and the kill
    grep -q "bandwidth" "$data/first.log" && [ -n "$(find "$cache" -name '*.tmp' -size +0)" ] && break
    kill -CONT $!
done
kill -9 $!
wait $! 2>/dev/null || true
[ -n "$(find "$cache" -name '*.tmp' -size +0)" ] || { echo "it wasn't killed during a download"; exit 1; }

# Behind a message nothing moves, and frames take no time.
printf '%s\n' "state intro" "world mirror cut" "state lobby" "world error KICKED" "wait PopupMessage" "sleep 120" "quit" >"$data/second.steps"
"$game" --returning --headless --fast --data "$data" --content "$content" --steps "$data/second.steps" >"$data/second.log" 2>&1

while read -r name; do
    file=$(ls "$cache/$name".*)
    digest=$(md5sum <"$file" | cut -d' ' -f1)
    [ "${file##*.}" = "${digest^^}" ] || { echo "$file is damaged"; exit 1; }
done <"$content/bundlePriority.txt"
[ "$(find "$cache" -type f | wc -l)" = "$(wc -l <"$content/bundlePriority.txt")" ] || { echo "something was left"; exit 1; }
