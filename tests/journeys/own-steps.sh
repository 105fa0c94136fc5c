#!/usr/bin/env bash
# The steps that need the complete game: remote settings, the lobby's popups, the time limit.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 540x960)

# The level-up is shown only when the gauge has finished counting.
said=$(play phone "settle" "config show_feedback false" "world give Experience 100" "settle")
grep -q "answers .*LevelUp" <<<"$said" || fail "$said"$'\n'"the level-up wasn't answered"
fails 'no setting "show_fedback"' play phone "config show_fedback true" "settle"

options=(--gallery --limit 1)
fails "time is up" play phone "await never"
