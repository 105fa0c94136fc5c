#!/usr/bin/env bash
# long
# The game is killed while rewards are opened, collected and bought. At any moment, each reward must either still be
# available or have been credited exactly once.
source "$(dirname "$0")/journey.bash"
options=(--returning --size 270x480)
RANDOM=${MIREVALE_SEED:-1}

# reward GOLD WAITING ARRANGE COLLECT adds a test case for one reward. GOLD is its value minus its price. WAITING is an
# SQL expression on `doc`, the player's document, which is 1 until the reward is collected. ARRANGE and COLLECT are
# steps, separated by ";". COLLECT must start and end in the free lobby.
arrange=() collect=() worth="doc ->> 'gold'" waiting=0 total=1000
reward() {
    total=$((total + $1)) worth+=" + $1 * ($2)" waiting+=" + ($2)"
    IFS=';' read -ra steps <<<"$3" && arrange+=("${steps[@]}")
    IFS=';' read -ra steps <<<"$4" && collect+=("${steps[@]}")
}

reward 200 "doc ->> '$.rewards[0].entity' != 0" "world chest 0 WelcomeChest" \
    "tap slots[0];tap unlockBtn;settle;see slots[0]/Open;tap slots[0];wait PopupChestOpen;settle"
reward 200 "doc ->> '$.rewards[1].entity' != 0" "world chest 1 WelcomeChest" \
    "tap slots[1];tap unlockBtn;settle;tap slots[1];tap openNowBtn;wait PopupChestOpen;settle"
reward 100 "doc ->> '$.warpass[0].steps[0].free' = 0" 'world player {"warpass": []};world give BattleTokens 1' \
    "tap battlepassBtn;tap steps[0]/freeReward;see PopupRewardSequence/hint;back;tap btnClose;settle"
# A pack of gold, which counts as waiting until it is paid. Each of the waiting chests contains 30 gems.
reward "$(shop shop_gold_1 amount)" "doc ->> 'gems' + 30 * ($waiting) > 130" "sleep 0.1" \
    "tap moreGoldBtn;tap goldShop/packs[0];tap buyButton;wait PopupRewardSequence;settle;tap battleTab;wait BattleView"
# These two open automatically, so they are only created when it is their turn. Until then they count as waiting: the
# bonus is recognised by another day, the mail by a hero token that follows it.
bonus() { echo "world player {\"dailybonus\": {\"dayidx\": $1, \"consumed\": $2, \"next\": {\"epoch_time\": 1e11}}}"; }
reward 100 "doc ->> '$.dailybonus.dayidx' != 1 or not doc ->> '$.dailybonus.consumed'" "$(bonus 2 true)" \
    "$(bonus 1 false);tap collectBtn;wait PopupRewardSequence;settle"
reward 70 "doc ->> 'herotoken' = 0 or exists (select 1 from records where text like '%Killed parcel%')" \
    'world player {"herotoken": 0}' \
    'world mail {"type": "Killed parcel", "body": [{"val": 70, "res": 1}]};world player {"herotoken": 1};tap okBtn;settle'
reward 150 "select count(*) from json_each(doc, '$.quests[0].conditional') where value ->> 'id' = 9610" \
    "world quest Daily_PlayCardGround;world count PlayCardGround 20" \
    "tap questsBtn;tap collectRewardBtn;sleep 1;settle"

ask() {
    sqlite3 -cmd ".timeout 10000" "$world/world.db" "select $1 from (select text -> 'document' as doc from records
        where tab = 'player' and text ->> '$.document.name' = 'Killed')"
}
prologue=(settle 'world player {"name": "Killed", "gold": 1000, "gems": 100}' "${arrange[@]}" settle)

kill_behind() {  # LINE of the prologue and the collecting steps
    local line=$1
    prepare phone "${prologue[@]}" "${collect[@]}" "await $data/never"
    "${start[@]}" --headless --fast >"$data/$line.log" 2>&1 &
    until grep -qs "phone.steps:$line:" "$data/$line.log"; do
        kill -0 $! || fail "$(cat "$data/$line.log")"
        sleep 0.005
    done
    sleep "0.0$((RANDOM % 4))"
    kill -KILL $!
    wait $! 2>/dev/null || true
}

# Each round kills the game in another part of the steps, so that every part is tested.
rounds=5
for round in $(seq 0 $((rounds - 1))); do
    line=$((${#prologue[@]} + 1 + (round * ${#collect[@]} + RANDOM % ${#collect[@]}) / rounds))
    kill_behind $line
    echo "killed behind line $line, with $(ask "$waiting") rewards waiting"
    [ "$(ask "$worth")" = $total ] || fail "what he has and what waits is worth $(ask "$worth") gold, not $total"
done

# At the end the game starts again and must collect everything undisturbed.
play phone "${prologue[@]}" "${collect[@]}"
[ "$(ask "$waiting")" = 0 ] && [ "$(ask "$worth")" = $total ] || fail "not all was credited"

# The prize of a season, here 10,000 gold, and then the season's chest, which contains 2,880 to 4,320.
prize='{"type": "SeasonReward", "body": {"league": 426, "season": 1}, "rewards": [{"id": 51, "amount": 10000}]}'
prologue=(settle 'world player {"gold": 0}' "world mail $prize" "settle PopupSeasonEndRankingReward"
    'world player {"seasons": {"season": 1, "league": 426, "medals": 4299}}' "sleep 0.1")
collect=("tap btnClose" "settle PopupSeasonEnd" "tap closeButton" "sleep 0.1" settle)
for round in 2 4 5; do
    kill_behind $((${#prologue[@]} + round))
    chest=$(ask "doc ->> 'gold' - 10000 * (not exists (select 1 from records where text like '%SeasonReward%'))")
    if [ "$(ask "doc ->> '$.seasons.season'")" = 1 ]; then ((chest == 0)); else ((chest >= 2880 && chest <= 4320)); fi ||
        fail "the season's chest has brought $chest gold"
done
