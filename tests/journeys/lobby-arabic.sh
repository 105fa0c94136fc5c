#!/usr/bin/env bash
# In Arabic pages and tabs run from the right: the page after the battle page lies to its left.
source "$(dirname "$0")/journey.bash"

options=(--returning --language ar)
play phone settle "shot battle.png" "drag 500,1500 to 650,1500 in 0.1" "wait CommunityView" \
    "tap 980,80" "wait ShopView" "shot shop.png"
