# The pass and an event when time runs out, the servers refuse, or the day's limit for videos is reached.
# long
source "$(dirname "$0")/journey.bash"
options=(--returning --size 270x480 --frame-rate 20)

play mira "$(
    cat <<'STEPS'
settle
world quiet 1
world season end
settle
world player {"gems": 1000}

tap shopTab
tap battlepassWidget
wait PopupBuyBattlepass
back
tap battleTab

# If a deal ends while it is being offered, the purchase is cancelled. Then the regular price applies.
tap battlepassBtn
tap premiumBtn
see PopupBuyBattlepass/salesGo
world skip 260000
tap buyBtn
gone PopupBuyBattlepass
see BattlepassView/gems/"1,000"
world refuse BuyWarPass
tap premiumBtn
see PopupBuyBattlepass/price/"500"
gone salesGo
tap buyBtn
tap yesButton
wait PopupBuyBattlepass
back
world online
tap skipTierBtn
tap yesButton
see BattlepassView/gems/"960"
tap btnClose
settle

# The last ticket is used up before his request arrives.
world medals 500
world event TwoBoats
settle PopupNewEvent
settle
tap eventsTab
tap eventsToggle
tap eventCards[0]/enterBtn
world latency 2
tap detail/battleBtn
tap randomBtn
see matching
world give shop_event_ticket -5
gone matching
world latency 0
see tickets/amountTxt = "0/5"

tap buyTicketsBtn
tap watchAdButton
see tickets/amountTxt = "1/5"
tap buyTicketsBtn
tap watchAdButton
see tickets/amountTxt = "2/5"
tap buyTicketsBtn
see adRewardState/AdPlacement.capped
tap watchAdButton
see "No more videos today"

# The cheaper event pass first requires the battle pass, and leads there.
tap btnEventPass
tap buyButtonPremium
tap PopupBuyBattlepass/buyBtn
tap yesButton
wait PopupPremiumActivated
sleep 1
tap PopupPremiumActivated/closeBtn
see offerValue = "9x"
see buyButton is grey
tap buyButtonPremium
tap yesButton
tap PopupEventPremiumActivated/closeBtn
see tickets/amountTxt = "10/8"

world event points 10
world refuse ConsumeEventReward
see steps[0]/paidReward/collectable
tap steps[0]/paidReward
sleep 1
see steps[0]/paidReward/collectable
world online
tap steps[0]/paidReward
see steps[0]/paidReward/collected

# The cards follow the clock while they are visible.
tap exitBtn
see eventCards[1]/invitation = "Coming soon"
world skip 620000
settle
see eventCards["Small"]/invitation = "Join in"
see eventCards["Two Boats"]/invitation = "Your rewards"

# Weeks later in the same visit, the list shows the events that are due then.
tap battleTab
world skip 1814400
settle
tap eventsTab
see eventCards[0]/invitation = "Join in"
see eventCards[2]/invitation = "Coming soon"

# When an event ends, its offers disappear.
tap eventCards[0]/enterBtn
tap premiumBtn
wait PopupBuyEventPass
world skip 620000
gone PopupBuyEventPass
STEPS
)"

logged() { [ "$(grep -cE "$1" "$data/mira/services.log")" = 1 ] || fail "not logged exactly once: $1"; }
logged 'warpass_skip .*"step": 1'
logged 'buy_battlepass .*"deal": "-1".*"price": 500'
logged 'buy_eventpass .*"price": 100'
logged 'eventpass_consumed .*"paid": "True"'
