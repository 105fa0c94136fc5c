#!/usr/bin/env bash
# long
# A player who follows the finger and then plays the cards that he can afford wins each training, on a slow and on a
# fast phone; the last one is won by towers. So does one who plays a card every ten seconds, after sending his hero into
# the foe's base in the second training. A player who does nothing loses the last training and has to repeat it.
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
for rate in 60 30; do
    training 1 $rate "${won[@]}"
    training 2 $rate 'follow "Towers win battles"' "${won[@]}" 'gone reason'
done

slowly=()
for slot in {0..3} {0..3} {0..3}; do slowly+=("sleep 10" "if cards/deck[$slot] drag cards/deck[$slot] to 270,560 in 0.4"); done
training 1 20 'follow "if I fall"' 'sleep 3' 'if "if I fall" tap 270,350' 'gone FtueDialogs' 'tap 270,850' "${slowly[@]}" \
    'wait MatchResultWindow' 'see resultText = "Victory!"'
training 2 20 'follow "his last tower"' 'sleep 3' 'if "his last tower" tap 270,350' 'gone FtueDialogs' "${slowly[@]}" \
    'wait MatchResultWindow' 'see resultText = "Victory!"'
training 2 20 'sleep 480' 'see resultText = "Defeat"' 'tap MatchResultWindow/closeBtn' 'wait FtueDialogs'
