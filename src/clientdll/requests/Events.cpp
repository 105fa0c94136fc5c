// Timed events: their matches, and the rewards of their road, which can be collected after their end, too.

#include "Tovrenn.Contract/requests/Events.h"

#include "Tovrenn.Contract/EventProgress.h"
#include "Tovrenn.Contract/PassRules.h"
#include "Tovrenn.StaticData/Events.h"
#include "clientdll/Connection.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/economy/Counting.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/events/EventPlan.h"
#include "clientdll/events/EventRecords.h"
#include "clientdll/match/MatchSearch.h"

namespace Korrund {
namespace {

// Starts the search for a match of a running event. The checks go from the event to the ticket to
// the player, and the first that fails decides the error that the phone gets.
void RequestEvent(Call& call, const RequestEventBody& body) {
    Require(RunningEvent(call.world, body.uuid).has_value(), "EventOver");
    Require(HasTicket(call.Me(), body.uuid), "NoTickets");
    Require(SearchMatch(call.Phone(), EventMatchKind(call.world, body.uuid)), "PlayerBusy");
}
REQUEST(RequestEvent)

CollectEventRewardResponse Granted(Call& call, const std::string& guid, bool paid, const StepReward& gift) {
    CollectEventRewardResponse answer;
    answer.guid = guid, answer.paid = paid;
    // A step without an item isn't an error: the answer then names the event and the column, but
    // holds no items.
    if (!IsSet(gift.item)) return answer;
    answer.items.push_back(Give(call.world, call.Me(), gift.item, gift.count));
    // Chests among the reward count as opened, as the player's progress in opening chests includes
    // them.
    Count(call.world, call.Me(), Action::OpenChest, static_cast<int>(answer.items.front().chests.size()));
    return answer;
}

Reply<CollectEventRewardResponse> ConsumeEventReward(Call& call, const ConsumeEventRewardBody& body) {
    EventData* record = RecordOf(call.Me(), body.guid);
    // The free column needs only a record of the event; the paid one needs the event's pass as
    // well.
    if (!record || (body.paid && !HasEventPass(*record))) return Refused();
    const int step = body.paid ? record->paid++ : record->free++;
    // Steps count from 0: with 3 steps reached, 0 to 2 can be collected.
    if (step >= StepsReached(*record)) return Refused();
    return Granted(call, body.guid, body.paid,
                   RewardIn(RoadOfEvent(record->id)->rewards[step], RewardColumn(*record), body.paid));
}
REQUEST(ConsumeEventReward)

Reply<CollectEventRewardResponse> ConsumeEventChest(Call& call, const ConsumeEventChestBody& body) {
    EventData* record = RecordOf(call.Me(), body.guid);
    // Bonus chests belong to the pass, so without it none can be collected, even if some are
    // waiting.
    if (!record || !HasEventPass(*record) || BonusChestsWaiting(*record) == 0) return Refused();
    record->chest++;
    // Each bonus chest is the first entry of the road's chests, given once and reported as a paid
    // reward.
    return Granted(call, body.guid, true, {RoadOfEvent(record->id)->chests.front().chest, 1});
}
REQUEST(ConsumeEventChest)

}  // namespace
}  // namespace Korrund
