#!/usr/bin/env bash
# In Arabic, pages and tabs start on the right: the page after the battle page is on its left.
source "$(dirname "$0")/journey.bash"

options=(--returning --language ar)
play phone settle "shot battle.png" "drag 500,1500 to 650,1500 in 0.1" "wait CommunityView" \
    "tap 980,80" "wait ShopView" "shot shop.png"
