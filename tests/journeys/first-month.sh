#!/usr/bin/env bash
# long
# A new player accepts the terms, completes the tutorial, and plays for a month: daily at first, later every third day,
# with two visits a day and the game closed at night. In the evening the displayed values must match the world's. Each
# day prints a line. To balance content/data, let bots play such months: ./play --career
source "$(dirname "$0")/journey.bash"
options=(--size 270x480 --frame-rate 20 --limit 800)
export GALLIUM_NOOP=1  # nobody looks

learn=("wait PopupPrivacy" "tap acceptBtn" "wait PopupQueryMessage" "tap noButton"
    "follow MatchResultWindow" "tap MatchResultWindow/closeBtn"
    "follow PopupChestOpen" "tap flipAllButton" settle "follow PopupCardUpgrade" settle
    "follow MatchResultWindow" "tap MatchResultWindow/closeBtn"
    "wait PopupEditName" "key ctrl+a" 'type "Mira"' "tap validateBtn"
    "follow PopupChestOpen" "tap flipAllButton" settle "follow MatchResultWindow" "tap MatchResultWindow/closeBtn"
    "state lobby" "settle FtueDialogs" "follow PopupReward" settle
    "follow PopupHeroSelection" "follow buyBtn" "follow PopupNewHero" "sleep 3" "tap 135,50" settle
    "world search 0")

# The player's reaction to each kind of offer or notice.
open=("if freechest/Open tap freechest; settle") unlock=() upgrade=()
for i in 0 1 2 3; do
    open+=("if slots[$i]/Open tap slots[$i]; settle")
    unlock+=("if slots[$i]/hintUnlock tap slots[$i]; tap unlockBtn; settle")
done
for i in 1 2 3 4 5 6 7 8; do
    upgrade+=("if slot$i/upgradeMark tap slot$i; sleep 0.5; tap btnUpgrade; tap upgradeBtn; sleep 3; settle")
done
play_match=("state match" "world match auto 4.5 0.33" "world match skip 400")
match=("tap battleBtn" "sleep 0.5" "if PopupMessage tap okBtn" "${play_match[@]}" "tap MatchResultWindow/closeBtn"
    "state lobby" settle "world purse")
learn+=("tap battleTab" settle "tap battleBtn" "${play_match[@]}" "tap MatchResultWindow/closeBtn" "state lobby"
    "follow BattlepassView" "follow PopupRewardSequence" "see hint" back 'follow "These are our quests"' settle)
visit=("${open[@]}" "${match[@]}" "${match[@]}" "${unlock[@]}")
pass="if battlepassButtonState/opened tap battlepassBtn; wait BattlepassView; sleep 1; if freeReward/collectable tap freeReward/collectable; settle"
evening=("tap questsBtn" "wait PopupQuests" "if collectRewardBtn tap collectRewardBtn" settle "$pass" "$pass"
    "tap shopTab" "wait ShopView" 'if cardShop/wares[0]/"Free" tap cardShop/wares[0]; see skipAd; gone PopupAdView' settle
    "tap deckTab" "wait BattleDeck" "${upgrade[@]}" "sleep 3" settle "tap battleTab" settle
    "read BattleView/medals/amountTxt" "read gold/amountTxt" "read diamond/amountTxt" "world purse")

# Actions that happen once in the month:
declare -A special=(
    [4]='world befriend Zoe
        tap communityTab
        tap friendsToggle
        wait PopupInviteFriends
        back
        see friendList/"Zoe"'
    [6]='tap communityTab
        tap clanToggle
        tap joinBtn
        wait PopupJoinClan
        tap resultList[0]
        tap PopupClanProfil/joinBtn
        gone PopupJoinClan
        settle
        tap chatBtn
        type "Hello!"
        key enter
        see chat/"Hello!"'
    [18]="tap eventsTab
        tap eventsToggle
        tap eventCards[\"Frog Rain\"]/enterBtn
        tap detail/battleBtn
        $(printf '%s\n' "${play_match[@]}")
        tap MatchEventResultWindow/closeBtn
        state lobby
        tap steps[0]/freeReward
        settle
        tap exitBtn"
)

purse='medals ([0-9,]+), ([A-Za-z]+), level [0-9]+, cards ([0-9]+), upgrades ([0-9]+), gold ([0-9,]+), gems ([0-9,]*[0-9])'
medals=0 matches='' owned='' news=0 today=1  # of the matches, a 1 for each that was won
for day in ${DAYS:-1 2 3 4 5 6 7 8 10 12 15 18 21 25 28}; do
    export MIREVALE_CLOCK_SHIFT=$((${MIREVALE_CLOCK_SHIFT:-0} + 86400 * (day - today)))
    today=$day
    log=$data/day$day.log
    steps=("${learn[@]}")
    [ "$day" = 1 ] || steps=("state lobby" settle)
    steps+=("${visit[@]}" "world skip 36000" settle "${visit[@]}")
    [ -z "${special[$day]:-}" ] || steps+=("${special[$day]}" "tap battleTab" settle)
    play phone "${steps[@]}" "${evening[@]}" >"$log" 2>&1 || { tail -n 30 "$log" && fail "day $day"; }

    mapfile -t purses < <(grep -oE "$purse" "$log")  # after each match, and in the evening
    for held in "${purses[@]}"; do
        [[ $held =~ $purse ]]
        before=$medals medals=${BASH_REMATCH[1]//,/}
        matches+=$((medals > before))
    done
    matches=${matches%?}
    latest=${matches: -4} won=${latest//0/} upgrades=$(grep -c "answers PopupCardUpgrade" "$log" || true)
    echo "day $day: ${#won} of 4 won, $upgrades upgrades, $held"

    shown=$(sed -n 's/.*amountTxt: //p' "$log" | xargs)
    [ "$shown" = "${BASH_REMATCH[1]} ${BASH_REMATCH[5]} ${BASH_REMATCH[6]}" ] || fail "the bars show $shown"
    [ $((upgrades + BASH_REMATCH[4])) -gt 0 ] || fail "there is no card that he can upgrade"
    [ "$owned" = "${BASH_REMATCH[2]} ${BASH_REMATCH[3]}" ] || news=$day
    owned="${BASH_REMATCH[2]} ${BASH_REMATCH[3]}"
    [ $((day - news)) -le $((day > 5 ? 16 : 1)) ] || fail "he has reached no league and no card since day $news"
    [ "${BASH_REMATCH[5]//,/}" -lt 10000 ] || fail "he has more gold than he can use"
    export MIREVALE_CLOCK_SHIFT=$((MIREVALE_CLOCK_SHIFT - 36000))  # the world has skipped these itself
done

# These limits are wide, because the results depend on chance.
share() { echo $((100 * $(tr -cd 1 <<<"$1" | wc -c) / ${#1})); }
[ "$(share "${matches:0:10}")" -ge 50 ] || fail "he loses most of his first ten matches"
[ "$day" -ge 28 ] || exit 0
later=$(share "${matches:10}")
echo "later he wins $later %"
# more than half, because he still climbs
[ "$later" -ge 35 ] && [ "$later" -le 85 ] || fail "his opponents are too strong or too weak"
[[ $owned != MoonLeague* ]] || fail "he has nothing left to reach"
grep -q "answers PopupNewBattlepass" "$data/day28.log" || fail "no new season has begun"
