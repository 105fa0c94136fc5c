#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Time.h"

namespace Korrund {

struct CollectEventRewardResponse;
struct EventData;
struct EventReward;

// One occurrence of a timed event.
struct EventInstance {
    std::string guid;  // identifies it in the player's record, in requests and in the shop's filter
    EntityId eventId = 0;
    std::string assetId;
    std::string name;              // id of a text
    std::string background, icon;  // names of pictures; empty when the event's description can't be loaded
    Time start, end;
    int uncollectedRewards = 0;  // this and `unlocked` are set by code that lists events
    bool unlocked = false;
    std::string leagueId;  // asset id of the league that unlocks the event
    int unlockMedals = -1;
    double freeTicketInterval = 0;  // seconds

    bool IsRunning(Time now) const { return start <= now && now < end; }
};

// Timed events: their schedule, the player's progress in them, and their offers in the shop. A callback is called
// exactly once.
class IEventManager {
public:
    using Planning = std::shared_ptr<const std::vector<EventInstance>>;  // never null
    using Collected = std::function<void(const CollectEventRewardResponse& response)>;

    virtual ~IEventManager() = default;

    // All events that start within two weeks, and those that have ended, in the order of the schedule. `callback` is
    // called at once, or when the pictures are known: it may outlive the caller.
    virtual void GetEventPlanning(std::function<void(const Planning& events)> callback) = 0;
    virtual std::span<const EventReward> GetEventRewards(EntityId eventId) = 0;
    virtual int GetMaxFreeTickets(EntityId eventId) = 0;
    virtual EventData GetEventPlayData(const std::string& guid) = 0;  // an empty record with id 0 if there is none

    // The event's entries in the shop; NoEntity when there is none. `premium`: the pass for owners of the battle pass.
    virtual EntityId GetEventTicketOffer(const std::string& guid) = 0;
    virtual EntityId GetEventPremiumOffer(const std::string& guid, bool premium) = 0;

    virtual void CollectEventReward(const std::string& guid, bool paid, Collected callback) = 0;  // the next reward
    virtual void CollectEventChest(const std::string& guid, Collected callback) = 0;
    virtual void StartEventMatch(const std::string& guid, std::function<void(bool sent)> callback) = 0;
    virtual int GetUncollectedRewardCount(const std::string& guid) = 0;
};

}  // namespace Korrund
