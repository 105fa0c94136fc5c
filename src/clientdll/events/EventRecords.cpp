/*
 * Keeps the event records of real players, with their tickets, tier and purchase of the event's
 * pass. RenewEvents creates a record when an event runs that is open to the player, refills the
 * records of running events and returns the time of the next start or free ticket. Matches,
 * videos, items and purchases change tickets through ChangeTickets, which brings the free ones up
 * to date before and after the change. HasTicket and WouldEventSell only read the record as it was
 * last stored.
 */
#include "clientdll/events/EventRecords.h"

#include <algorithm>

#include "Tovrenn.Contract/EventProgress.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/Refusal.h"
#include "clientdll/World.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/economy/Videos.h"
#include "clientdll/events/EventPlan.h"
#include "clientdll/match/StartMatch.h"
#include "clientdll/population/Population.h"
#include "clientdll/shop/Selling.h"

namespace Korrund {

namespace {

using Data = StaticDataManager;

// The pointer leads into the vector of records, so it is void once a record is added or erased
// there.
const EventData* PeekRecord(const Player& player, const std::string& guid) {
    if (player.document.events)
        for (const EventData& record : player.document.events->data)
            if (record.guid == guid) return &record;
    return nullptr;
}

// Looks at the last pass as it stands, without CurrentPass. After its end a bought pass no longer
// counts, even if the pass of the new season hasn't been added yet.
bool HasBattlePass(World& world, const Player& player) {
    const std::vector<WarPassData>& passes = player.document.warpass;
    return !passes.empty() && passes.back().bought.epoch_time > 0 &&
           world.Now().Seconds() < passes.back().end.epoch_time;
}

EventData NewRecord(World& world, const Player& player, const Occurrence& occurrence) {
    const GEventRewardRoad* road = RoadOfEvent(occurrence.event);
    const int medals = player.document.medals;
    EventData record;
    record.id = occurrence.event;
    record.guid = occurrence.guid;
    record.league = player.document.leagueid;
    // Each threshold reached adds one, so the tier is 0, 1 or 2: with thresholds of 500 and 1000,
    // 700 medals give 1.
    record.tier = road ? (medals >= road->tier1) + (medals >= road->tier2) : 0;
    record.tickets = MaxFreeTickets(occurrence.event, HasBattlePass(world, player));
    return record;
}

// Adds the free tickets that are due, and starts or stops their timer. Returns when the next one is due.
Time RefillTickets(World& world, const Player& player, EventData& record) {
    const auto* event = Data::GetEntityComponent<GEvent>(record.id);
    const int most = MaxFreeTickets(record.id, HasBattlePass(world, player));
    const double now = static_cast<double>(world.Now().milliseconds / 1000);
    double& since = record.freeticket.epoch_time;
    if (event && event->timeFreeTicket > 0) {
        if (since == 0) since = now;
        // The timer moves on by whole periods, not to the present, so that time already waited is
        // kept. With a period of 3600, a start at 10000 and 15000 now, one ticket is added, the
        // timer stands at 13600 and the next ticket is due at 17200.
        for (; record.tickets < most && since + event->timeFreeTicket <= now; record.tickets++)
            since += event->timeFreeTicket;
        if (record.tickets < most) return Time::FromSeconds(since + event->timeFreeTicket);
    }
    // Zero means that no timer runs: he has all the free tickets, or the event gives none over
    // time.
    since = 0;
    return Never;
}

void ChangeTickets(World& world, const Player& player, EventData& record, std::int64_t by) {
    // The first refill adds what was due under the old count, before the change can stop the
    // timer. The second starts the timer if the count fell below the limit, or stops it if the
    // limit is reached.
    RefillTickets(world, player, record);
    record.tickets = Balance(record.tickets, by);
    RefillTickets(world, player, record);
}

// Called when an event begins. Deletes the records of those that are long over, if he has collected all that he
// reached.
void ForgetOldEvents(World& world, std::vector<EventData>& records, float offset) {
    constexpr std::int64_t KeptDays = 14;
    const auto plan = Data::GetEventPlanner();
    std::erase_if(records, [&, now = world.Now()](const EventData& record) {
        const auto row = std::ranges::find(plan, record.guid, &EventPlanning::guid);
        const int reached = StepsReached(record);
        // Rewards of the paid column hold the record back only if he has the event's pass.
        const bool waits = record.free < reached ||
                           (HasEventPass(record) && (record.paid < reached || BonusChestsWaiting(record) > 0));
        // A record whose event is no longer in the plan stays, since its end can't be known.
        return !waits && row != plan.end() && PlannedTime(row->end, offset).AddSeconds(KeptDays * DaySeconds) < now;
    });
}

Time RenewEvents(World& world, Player& player) {
    PlayerDoc& document = player.document;
    if (FindInhabitant(world, document.dbid)) return Never;
    if (!document.events) document.events.emplace();
    document.events->offset = PlanOffset(world);
    Time next = NextEventStart(world);
    for (const Occurrence& occurrence : RunningEvents(world)) {
        EventData* record = RecordOf(player, occurrence.guid);
        if (!record && IsOpenTo(player, occurrence.event)) {
            // `record` is null here, so erasing and adding leave no stale pointer; the one used
            // below is taken after both.
            ForgetOldEvents(world, document.events->data, document.events->offset);
            record = &document.events->data.emplace_back(NewRecord(world, player, occurrence));
        }
        if (record) next = std::min(next, RefillTickets(world, player, *record));
    }
    return next;
}
CATCH_UP(RenewEvents)

void TakeTicket(World& world, const MatchRecord& match, Player& player) {
    // HasTicket also proves that a record exists, which the dereference below needs.
    if (IsEvent(match.Type()) && HasTicket(player, match.instance.eventGuid))
        ChangeTickets(world, player, *RecordOf(player, match.instance.eventGuid), -1);
}
ON_MATCH_ENTERED(TakeTicket)

// Tickets without an event, such as those for videos, belong to the running event.
bool ChangeTicketsOfRunningEvent(World& world, Player& player, EntityId item, std::int64_t by) {
    const auto* ticket = Data::GetEntityComponent<GEventTicketFeature>(item);
    if (!ticket) return false;
    for (const Occurrence& occurrence : RunningEvents(world))
        if (EventData* record = RecordOf(player, occurrence.guid)) {
            // The first running event for which he has a record gets them all: two items of 3
            // tickets each give it 6.
            ChangeTickets(world, player, *record, by * ticket->tickets);
            return true;
        }
    throw Refusal("the player takes part in no event");
}
ITEM_KIND(ChangeTicketsOfRunningEvent)

AdRewardData GiveTicket(World& world, Player& player, int) {
    // The attempt is also the test: for an item that isn't a ticket the call returns false and
    // changes nothing, so the loop goes on to the next entry.
    for (const EntityId id : EntriesOfLeague(player.document.leagueid)) {
        if (ChangeTicketsOfRunningEvent(world, player, ShopEntry(id).item, 1))
            return ItemForVideo(Data::GetEntityIdFromName("EventTicket"), 1);  // unlike the ware, it has a name
    }
    throw Refusal("the player's league has no event tickets");
}
AD_PLACEMENT(AdPlacements::EventTicket, GiveTicket)

}  // namespace

bool IsOpenTo(const Player& player, EntityId eventId) {
    const auto* event = Data::GetEntityComponent<GEvent>(eventId);
    return event && player.document.maxmedals >= Data::GetMedalForLeague(event->league);
}

EventData* RecordOf(Player& player, const std::string& guid) {
    return const_cast<EventData*>(PeekRecord(player, guid));
}

bool HasTicket(const Player& player, const std::string& guid) {
    const EventData* record = PeekRecord(player, guid);
    return record && record->tickets > 0;
}

void ReturnTicket(World& world, Player& player, const std::string& guid) {
    if (EventData* record = RecordOf(player, guid)) ChangeTickets(world, player, *record, 1);
}

MatchKind EventMatchKind(World& world, const std::string& guid) {
    const std::optional<Occurrence> running = RunningEvent(world, guid);
    Require(running.has_value(), "EventOver");
    return {IsEventForTwo(running->event) ? EMatchType::Event2vs2 : EMatchType::Event, running->event, guid};
}

bool WouldEventSell(World& world, const Player& player, const std::string& guid, EntityId item) {
    const EventData* record = PeekRecord(player, guid);
    const auto* feature = Data::GetEntityComponent<GEventBaseFeature>(item);
    if (!record || !feature || (IsSet(feature->event) && feature->event != record->id)) return false;
    const auto* pass = Data::GetEntityComponent<GEventPremiumFeature>(item);
    // A second pass is refused, and so is one for battle pass owners when his own pass isn't
    // bought or has ended.
    if (pass && (HasEventPass(*record) || (IsForBattlePassOwners(*pass) && !HasBattlePass(world, player))))
        return false;
    return RunningEvent(world, guid).has_value();
}

RewardResult DeliverForEvent(World& world, Player& player, const std::string& guid, EntityId item, int amount) {
    // He must have a record here; WouldEventSell is false without one.
    EventData& record = *RecordOf(player, guid);
    // Widened before the multiplication, so that the product isn't limited to the range of an int.
    if (const auto* ticket = Data::GetEntityComponent<GEventTicketFeature>(item))
        ChangeTickets(world, player, record, std::int64_t(ticket->tickets) * amount);
    if (const auto* pass = Data::GetEntityComponent<GEventPremiumFeature>(item)) {
        record.bought = {world.Now().Seconds()};
        ChangeTickets(world, player, record, pass->tickets);
    }
    return {.id = item, .items = {}, .chests = {}};
}

}  // namespace Korrund
