#!/usr/bin/env bash
# career.sh GAME DATA: in his first three months a player upgrades cards all the time, and wins more than half of his
# battles. content/data/README.md has the aims for a year. SEED=2 and so on plays other careers.
set -euo pipefail
source "$(dirname "$0")/bounds.bash"

sums=$("$1" --data "$2" --career --days 90 --seed "${SEED:-1}")
echo "$sums"
expect "upgrades in the first month" 50 110 'month 1: ([0-9]+) upgrades'
expect "upgrades in the second month" 8 50 'month 2: ([0-9]+) upgrades'
expect "upgrades in the third month" 8 60 'month 3: ([0-9]+) upgrades'
exit $fail
