#!/usr/bin/env bash
# A game that must download most of its content is killed during the download and started again. The first mirror then
# cuts off its files. In the end all files must be complete.
source "$(dirname "$0")/journey.bash"
content=$(dirname "$game")/../packed-to-download/content cache=$data/phone/AssetBundles

# Without download servers, the player is told so in his own words.
mkdir "$data/no-mirror"
ln -s "$(realpath "$content")"/{AssetBundles,bundlePriority.txt} "$data/no-mirror"
options=(--content "$data/no-mirror" --language de)
play nowhere "state intro" 'expect "404 Not Found"' 'see "Es versucht es weiter."'

options=(--returning --content "$content")
launch phone "state intro" "world bandwidth 20" "sleep 100"
for _ in $(seq 900); do
    sleep 0.1
    kill -STOP $!  # or the download may end between this look and the kill
    grep -q "bandwidth" "$data/phone.log" && [ -n "$(find "$cache" -name '*.tmp' -size +0)" ] && break
    kill -CONT $!
done
kill -9 $!
wait $! 2>/dev/null || true
[ -n "$(find "$cache" -name '*.tmp' -size +0)" ] || fail "it wasn't killed during a download"

# While a message is open, the test's frames take no time, but downloads continue in real time.
has_all() { [ "$(find "$cache" -type f ! -name '*.tmp' | wc -l)" -ge "$(wc -l <"$content/bundlePriority.txt")" ]; }
options+=(--fast)
launch phone "state intro" "world mirror cut" "state lobby" "world error KICKED" "wait PopupMessage" "await downloaded"
eventually has_all
touch "$data/phone/downloaded"
finish phone

while read -r name; do
    file=$(ls "$cache/$name".*)
    digest=$(md5sum <"$file" | cut -d' ' -f1)
    [ "${file##*.}" = "${digest^^}" ] || fail "$file is damaged"
done <"$content/bundlePriority.txt"
[ "$(find "$cache" -type f | wc -l)" = "$(wc -l <"$content/bundlePriority.txt")" ] || fail "something was left"
