#!/usr/bin/env bash
# match-feel.sh GAME DATA: among players who decide every 5 s, matches last and can go either way, and a newcomer wins
# most of his first ones. The bounds are wide, at least four standard deviations from the mean: content/data/README.md has
# the aims. SEED=2 and so on plays other matches.
set -euo pipefail
game=$1 data=$2

fail=0
expect() {  # NAME LEAST MOST PATTERN, whose group is the number
    local number
    [[ $sums =~ $4 ]] || { echo "$1: not printed"; exit 1; }
    number=${BASH_REMATCH[1]%.*}
    echo "$1: $number, from $2 to $3"
    [ "$number" -ge "$2" ] && [ "$number" -le "$3" ] || fail=1
}

sums=$("$game" --data "$data" --bot-match --count 200 --seed "${SEED:-1}" --pace 5)
expect "overtime" 0 42 '([0-9.]+) % go into overtime'
expect "seconds until the first tower falls" 45 120 'falls after ([0-9]+) s'
expect "won after losing it" 6 45 'who loses it wins ([0-9.]+) %'
expect "seconds from the red edge to a hero's fall" 8 90 'in danger for ([0-9]+) s'
expect "knock-outs" 5 52 '([0-9.]+) % knock-outs'
expect "fighters in the busier lane" 50 75 'lane holds ([0-9.]+) %'
expect "left tower first" 30 70 'hurt first in ([0-9.]+) %'

sums=$("$game" --data "$data" --bot-match --count 60 --seed "${SEED:-1}" --pace 5 --bold)
expect "a bold side wins" 10 75 'first side wins ([0-9.]+) %'
expect "seconds that three of four of its matches last" 60 240 'half of them ([0-9]+) to'

sums=$("$game" --data "$data" --first-month 2 --pace 4.5)
expect "first ten matches" 40 100 'careful win ([0-9]+) %'
exit $fail
