# An event from its announcement to its end: tickets, a match, the reward road, the pass and the ranking.
# long
source "$(dirname "$0")/journey.bash"
options=(--returning --size 540x960 --frame-rate 20)

play mira "$(
    cat <<'STEPS'
settle
world quiet 1
world player {"gems": 200}
world event FrogRain
settle
tap eventsTab
tap eventsToggle
see lockedText/"Frog"
gone eventHighlight
sleep 2
shot locked.png

tap battleTab
world medals 500
settle PopupNewEvent
see eventNameLabel = "Frog Rain"
shot new-event.png
tap okBtn
settle
see eventHighlight
tap eventsTab
see eventCards[0]/eventName = "Frog Rain"
sleep 2
shot list.png
tap eventCards[1]/enterBtn
see "This event has not started yet."
tap eventCards[0]/infoBtn
wait PopupEventInfo
see "It rains three frogs on each side."
shot rules.png
tap rules[1]/text
wait PopupTooltipQuest
shot link.png
back
gone PopupTooltipQuest
back
tap eventCards[0]/enterBtn
see tickets/amountTxt = "5/5"
sleep 2
shot road.png

# A search that is refused ends with a word, one that is given up costs nothing. It can be before the servers know of it.
world refuse RequestEvent
tap detail/battleBtn
see "That did not work."
gone matching
world online
world latency 3
tap detail/battleBtn
tap matching/cancelBtn
gone matching
world latency 0.1
world search 60
tap detail/battleBtn
see matching
sleep 2
shot searching.png
tap matching/cancelBtn
gone matching
see tickets/amountTxt = "5/5"

world search 1
tap detail/battleBtn
state match
world match rest
world match skip 11
wait MatchWindow
world match health 1 hero 0
wait MatchEventResultWindow
tap MatchEventResultWindow/closeBtn
state lobby
see tickets/amountTxt = "4/5"
see steps[0]/freeReward/collectable
see eventNotif = "1"
shot points.png
tap steps[0]/freeReward
see steps[0]/freeReward/collected
gone eventNotif
shot collected.png

# Without tickets the Battle button opens the offer of one.
world give shop_event_ticket -4
see tickets/amountTxt = "0/5"
tap detail/battleBtn
wait PopupEventTickets
see topBar/diamond/amountTxt = "200"
sleep 2
shot tickets.png
tap buyBtn
tap yesButton
see ticketAmount
shot new-tickets.png
see tickets/amountTxt = "1/5"

# The event itself announces the ticket of a video, also when it is late. The lobby doesn't do so again.
tap buyTicketsBtn
tap watchAdButton
see skipAd
world latency 24
see "Your reward is late."
tap okBtn
wait PopupEventTickets
back
see ticketAmount
world latency 0
see tickets/amountTxt = "2/5"

# From 50 points on, the pass is offered once.
world event points 40
wait PopupBuyEventPass
see offerValue = "6x"
shot pass.png
back
gone PopupBuyEventPass
tap steps[0]/paidReward
wait PopupBuyEventPass
tap buyButton
tap yesButton
wait PopupEventPremiumActivated
shot activated.png
tap closeBtn
see tickets/amountTxt = "7/5"
gone detail/premiumBtn
tap steps[0]/paidReward
see steps[0]/paidReward/collected

world event points 1900
see tierIcon/chest
sleep 1.5
scroll bonusChest
see bonusChest/collectable
shot bonus.png
tap bonusChest
wait PopupChestOpen
settle
sleep 1.5
scroll bonusChest
see bonusChest/normal
STEPS
)"

# The event isn't announced again. Other players have earned points meanwhile, and rewards can still be collected after
# the end.
play mira "$(
    cat <<'STEPS'
settle
world quiet 0
world skip 170000
settle
tap eventsTab
tap eventsToggle
tap leaderboardBtn
wait EventLeaderboardView
see pinnedRow/"Wayfarer"
see playerList/rows[5]
shot ranking.png
tap playerList/rows[2]
wait PopupPlayerProfil
back
tap clanTabToggle
see clanList/rows[5]
sleep 1
shot clans.png
back
world skip 200000
settle
see completedLabel
gone detail/battleBtn
tap steps[1]/freeReward
settle
see steps[1]/freeReward/collected
shot over.png
tap exitBtn
see eventCards[0]/"Your rewards"
STEPS
)"
