#!/usr/bin/env bash
# career.sh GAME DATA: for three months a player finds something to upgrade, his opponents fit, and he gets the copies of
# common and of rare cards at the same pace. content/data/README.md has the aims for a year. SEED=2 and so on plays other
# careers.
set -euo pipefail
source "$(dirname "$0")/bounds.bash"

sums=$("$1" --data "$2" --career --days 90 --seed "${SEED:-1}")
echo "$sums"
expect "upgrades" 85 185 '([0-9]+) upgrades; a new'
expect "days without anything new" 0 6 'at most ([0-9]+) in a row'
expect "% won in the third month" 42 76 'month 3:[^;]*; ([0-9]+) % won'
expect "% of all copies of common cards" 12 22 'month 3:.* common [0-9.]+ \(([0-9]+) %'
expect "% of all copies of rare cards" 12 22 'month 3:.* rare [0-9.]+ \(([0-9]+) %'
exit $fail
