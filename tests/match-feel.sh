#!/usr/bin/env bash
# match-feel.sh GAME DATA: among players who decide every 5 s, matches last and can go either way, and a newcomer wins
# most of his first ones. content/data/README.md has the aims. SEED=2 and so on plays other matches.
set -euo pipefail
source "$(dirname "$0")/bounds.bash"
game=$1 data=$2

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

sums=$("$game" --data "$data" --career 2 --pace 4.5)
expect "first ten matches" 40 100 'careful win ([0-9]+) %'
exit $fail
