#!/usr/bin/env bash
# long
# One player wears an avatar of his wallet, before the slow servers know that the wallet is his. Another player sees it
# in the clan's chat and on his profile. It is downloaded once, and not again after a restart. The first player's wallet
# is still connected when he returns.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 540x960)

clan='world clan "Old Haven" Normal'
pictures() { stat -c '%n %Y' "$data/$1"/nft_avatars/*.png; }

play ann settle "world quiet 1" "world latency 1" 'world player {"name": "Ann"}' "$clan" "tap profileBtn" "tap connectWalletBtn" \
    "tap PopupTestWallets/full" "tap inventoryTabs[2]" "tap avatars/rows[0]/tiles[3]" "tap btnEquip" "gone PopupInventoryAvatar" \
    back settle "tap communityTab" "tap chatBtn" 'type "Look at me!"' "key enter" 'see messagePlayerWidget/message = "Look at me!"' \
    "sleep 1" "shot worn.png"

play bob settle 'world player {"name": "Bob"}' "$clan" settle "tap communityTab" 'see messageWidget/message = "Look at me!"' "sleep 1" \
    "shot chat.png" "tap messageWidget/btnInteract" "tap profile" 'see PopupPlayerProfil/playerName = "Ann"' "sleep 1" "shot profile.png"
seen=$(pictures bob)
[ "$(wc -l <<<"$seen")" = 1 ] || fail "one avatar was worn, and these were downloaded: $seen"

play bob settle "tap communityTab" 'see messageWidget/message = "Look at me!"' "sleep 1" "shot again.png"
[ "$(pictures bob)" = "$seen" ] || fail "the avatar was downloaded again"

play ann settle "tap profileBtn" "see disconnectWalletBtn" "scroll crates/rows[0]" "see crates/ready"
