#!/usr/bin/env bash
# long
# With the battle pass, chests are unlocked one after the other, even while the game isn't running.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 540x960)

queue() { printf '%s\n' "tap slots[$1]" "tap queueBtn" "see slots[$1]/queueIndex = \"#$2\""; }

play phone settle \
    "world chest 0 MossyChest" "world chest 1 DewyChest" "world chest 2 MoonlitChest" "world chest 3 MossyChest" \
    "tap slots[0]" "tap unlockBtn" settle \
    "tap slots[1]" "see queueState/locked" "gone queueBtn" back \
    "world premium" settle "$(queue 3 1)" "$(queue 1 2)" "$(queue 2 3)" "shot $data/queued.png" \
    "tap slots[3]" "tap dequeueBtn" 'see slots[2]/queueIndex = "#2"' "gone slots[3]/queueIndex" "$(queue 3 3)"

# The first chest took 3 hours and the second 8, so 1 of the third one's 12 hours has passed.
play phone settle "world skip 43200" settle "see slots[0]/Open" "see slots[1]/Open" 'see slots[2]/chestTime = "10h 59m"' \
    'see slots[3]/queueIndex = "#1"' "world skip 129600"
play phone settle "see slots[0]/Open" "see slots[1]/Open" "see slots[2]/Open" "see slots[3]/Open"
