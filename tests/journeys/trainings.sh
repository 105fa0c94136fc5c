#!/usr/bin/env bash
# long
# Who follows the finger and then plays what he can afford wins each training, on a slow phone and on a fast one. Who
# does nothing loses the last two, and plays them again.
. "$(dirname "$0")/journey.bash"

training() {  # NUMBER FRAMES STEP…
    options=(--view "training0$1" --frame-rate "$2" --size 540x960)
    play "training$1-$2" "${@:3}"
}
won=('follow MatchResultWindow' 'see resultText = "Victory!"' 'see chestName')

training 0 60 'follow "this is my pond"' 'sleep 0.5' 'shot dialog.png' 'follow finger' 'shot walk.png' \
    'follow "Honey heals"' 'follow finger' 'shot honey.png' 'follow dropCardObject' 'sleep 1' 'shot drag.png' \
    "${won[@]}" 'shot won.png'
training 0 30 "${won[@]}"
for number in 1 2; do
    training $number 60 "${won[@]}"
    training $number 30 "${won[@]}"
    training $number 20 'sleep 240' 'see resultText = "Defeat"' 'tap MatchResultWindow/closeBtn' 'wait FtueDialogs'
done
