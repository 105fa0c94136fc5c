/*
 * Turns the static event schedule into a list of dated events and handles the player's records,
 * shop offers and requests for them. GetEventPlanning queues the caller, rebuilds the list if
 * needed, and CompleteIfDescribed hands it out once no description is outstanding. Rebuild and its
 * description callbacks share descriptionsMissing_ for this, and the list's identity tells current
 * callbacks from outdated ones. Progress is looked up in the player's document on each call, so it
 * isn't tied to the age of the list.
 */
#include "Tovrenn.Runtime/seasons/events/EventManager.h"

#include <algorithm>
#include <set>

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Content/EventDescription.h"
#include "Tovrenn.Contract/EventProgress.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/requests/Events.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/RequestedMatchType.h"
#include "Tovrenn.Runtime/core/RewardAnalytics.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"

namespace Korrund {

namespace {

using Data = StaticDataManager;

constexpr int MaxDays = 14;           // days in advance for which events are listed
constexpr double KeptSeconds = 3600;  // seconds after which the list is rebuilt

float OffsetIn(const PlayerDoc& document) {
    return document.events ? document.events->offset : 0;
}

// Start and end move by the same offset, so an event keeps its length. Icon and background are not
// set here; Rebuild fills them in when the description arrives. Only events with a
// GEventTournament component get a free ticket interval.
EventInstance InstanceOf(const EventPlanning& row, const GEvent& event, float offset) {
    EventInstance instance;
    instance.guid = row.guid;
    instance.eventId = row.event;
    instance.assetId = event.assetId;
    instance.name = event.assetId + "_name";
    instance.start = PlannedTime(row.start, offset);
    instance.end = PlannedTime(row.end, offset);
    instance.unlockMedals = Data::GetMedalForLeague(event.league);
    if (Data::GetEntityComponent<GEventTournament>(row.event)) instance.freeTicketInterval = event.timeFreeTicket;
    if (const auto* league = Data::GetEntityComponent<GMatchLeague>(event.league))
        instance.leagueId = league->sceneAssetId;
    return instance;
}

// Returns the response handler for both requests that collect rewards.
auto Reporting(const char* analyticsEvent, Params parameters, IEventManager::Collected callback) {
    // Everything is captured by copy, because the response arrives after the caller's locals are
    // gone.
    return [=](const Outcome<CollectEventRewardResponse>& outcome) {
        if (outcome) {
            AnalyticsManager::LogEvent(analyticsEvent, parameters);
            for (const RewardResult& reward : outcome.answer.items) LogRewardAnalytics(reward, "event");
        }
        // The callback runs after a failure too, so that a waiting caller can end its wait; only
        // the analytics depend on success.
        if (callback) callback(outcome.answer);
    };
}

}  // namespace

void EventManager::GetEventPlanning(std::function<void(const Planning&)> callback) {
    if (callback) waiting_.push_back(std::move(callback));
    // A list whose descriptions are still loading is never old, so a slow load isn't restarted by
    // its age. A complete list built at 10:00 is rebuilt by the first call after 11:00. A changed
    // offset forces a rebuild in either case, since it moves all the dates.
    const bool isOld =
        descriptionsMissing_ == 0 && PluginManager::ServerTime() > lastUpdateTime_.AddSeconds(KeptSeconds);
    if (!eventList_ || isOld || offset_ != OffsetIn(playerSession->playerDoc())) Rebuild();
    CompleteIfDescribed();
}

void EventManager::Rebuild() {
    // A new list is made instead of clearing the old one, because earlier callers may still hold
    // that one and pending callbacks recognise their own by its address.
    eventList_ = std::make_shared<std::vector<EventInstance>>();
    eventDescriptionOps_.clear();
    offset_ = OffsetIn(playerSession->playerDoc());
    lastUpdateTime_ = PluginManager::ServerTime();

    // 14 days are 1,209,600 seconds. Only the start is compared with this horizon, so events that
    // have already ended stay in the list.
    const Time horizon = lastUpdateTime_.AddSeconds(MaxDays * 86400.0);
    std::set<std::string> assetIds;  // a set: the schedule has many entries but few different events
    for (const EventPlanning& row : Data::GetEventPlanner()) {
        const auto* event = Data::GetEntityComponent<GEvent>(row.event);
        if (!event || PlannedTime(row.start, offset_) > horizon) continue;
        eventList_->push_back(InstanceOf(row, *event, offset_));
        assetIds.insert(event->assetId);
    }

    // With 3 assets the count starts at 4. If all three descriptions arrive during the loop it
    // falls to 1, not 0, and the decrement after the loop brings it to 0. GetEventPlanning then
    // completes the callers itself.
    descriptionsMissing_ = assetIds.size() + 1;  // one more, so that none ends before all have started
    for (const std::string& assetId : assetIds) {
        const auto describe = [self = Ref<EventManager>(this), list = eventList_, assetId](auto description) {
            // A callback from an earlier Rebuild must not lower the new count. The captured
            // pointer keeps its old list alive, so a new list can't have the same address.
            if (!self || self->eventList_ != list) return;
            for (EventInstance& event : *list)
                if (description && event.assetId == assetId)
                    event.icon = description->icon, event.background = description->background;
            // A missing description counts as well; its events keep an empty icon, but the callers
            // aren't left waiting.
            self->descriptionsMissing_--;
            self->CompleteIfDescribed();
        };
        eventDescriptionOps_.emplace_back(ContentInstancier::GetEventDescription(assetId, describe))->Run();
    }
    descriptionsMissing_--;
}

void EventManager::CompleteIfDescribed() {
    if (descriptionsMissing_ > 0) return;
    const Planning events = eventList_;
    // The queue is emptied before the calls, so a callback that asks for the planning again adds
    // to a fresh queue and not to the one being walked.
    for (const auto& callback : std::exchange(waiting_, {})) callback(events);
}

// An event without a road gives an empty span, so the caller must check the size before indexing.
std::span<const EventReward> EventManager::GetEventRewards(EntityId eventId) {
    const GEventRewardRoad* road = RoadOfEvent(eventId);
    return road ? std::span(road->rewards) : std::span<const EventReward>();
}

int EventManager::GetMaxFreeTickets(EntityId eventId) {
    return MaxFreeTickets(eventId, playerSession->questManager()->IsBattlepassPremium());
}

// Returns a copy. A player without a record for this event gets a default one carrying only the
// guid, so callers needn't handle a missing record.
EventData EventManager::GetEventPlayData(const std::string& guid) {
    if (const auto& events = playerSession->playerDoc().events)
        for (const EventData& record : events->data)
            if (record.guid == guid) return record;
    EventData none;
    none.guid = guid;
    return none;
}

int EventManager::GetUncollectedRewardCount(const std::string& guid) {
    const EventData record = GetEventPlayData(guid);
    const int reached = StepsReached(record);
    // With 5 steps reached, 3 free and 1 paid reward collected, this gives 2 + 4 = 6 with the pass
    // and 2 without. Each column is held at 0 or above, so one can't reduce the other.
    return std::max(0, reached - record.free) + (HasEventPass(record) ? std::max(0, reached - record.paid) : 0);
}

std::string EventManager::GetEventFilter(const std::string& guid) {
    return ToJson(EventFilter{guid});
}

// A feature applies either to a whole kind of event, matched by Rtti, or to the one event it
// names.
bool EventManager::FeatureAppliesTo(const GEventBaseFeature& feature, EntityId eventId, std::int32_t rtti) {
    const auto* kind = Data::GetEntityComponent<GEvent>(feature.type);
    return (kind && kind->Rtti == rtti) || feature.event == eventId;
}

std::vector<EntityId> EventManager::ShopEntries(const std::string& guid, bool onlyValid) {
    return playerSession->shopManager()->GetShopEntriesForLeague(playerSession->playerDoc().leagueid,
                                                                 GetEventFilter(guid), onlyValid);
}

EntityId EventManager::GetEventTicketOffer(const std::string& guid) {
    for (const EntityId id : ShopEntries(guid, true))
        if (Data::GetEntityComponent<GEventTicketFeature>(id)) return id;
    return NoEntity;
}

EntityId EventManager::GetEventPremiumOffer(const std::string& guid, bool premium) {
    // Unlike the ticket offer, this search isn't limited to valid entries. An event can have
    // separate passes for battle pass owners and for others, and premium selects between them.
    for (const EntityId id : ShopEntries(guid, false)) {
        const auto* pass = Data::GetEntityComponent<GEventPremiumFeature>(id);
        if (pass && IsForBattlePassOwners(*pass) == premium) return id;
    }
    return NoEntity;
}

void EventManager::CollectEventReward(const std::string& guid, bool paid, Collected callback) {
    const EventData record = GetEventPlayData(guid);
    // The step is read before the request is sent, so the analytics name the reward being
    // collected and not the one after it.
    const Params parameters{{AnalyticsManager::ParameterItemId, guid},
                            {"step", paid ? record.paid : record.free},
                            {"paid", paid ? "True" : "False"}};
    requests_ += Send(Requests::ConsumeEventReward, {guid, paid},
                      Reporting("eventpass_consumed", parameters, std::move(callback)));
}

void EventManager::CollectEventChest(const std::string& guid, Collected callback) {
    requests_ +=
        Send(Requests::ConsumeEventChest, {guid},
             Reporting("eventchest_consumed", {{AnalyticsManager::ParameterItemId, guid}}, std::move(callback)));
}

void EventManager::StartEventMatch(const std::string& guid, std::function<void(bool sent)> callback) {
    // The type is set before sending and stays set even if the send fails.
    SetRequestedMatchType(ERequestedMatchType::Event);
    const bool sent = Send(Requests::RequestEvent, {guid});
    // The callback runs before this method returns and tells only whether the request went out. A
    // later refusal reaches the page through RPCManager::onRefused.
    if (callback) callback(sent);
}

}  // namespace Korrund
