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
    std::string guid;  // names it in the player's record, in requests and in the shop's filter
    EntityId eventId = 0;
    std::string assetId;
    std::string name;              // a text's id
    std::string background, icon;  // pictures by name; empty when its description can't be loaded
    Corvane::Time start, end;
    int uncollectedRewards = 0;  // this and the next are for who lists events to fill in
    bool unlocked = false;
    std::string leagueId;  // the asset id of the league that opens it
    int unlockMedals = -1;
    double freeTicketInterval = 0;  // seconds

    bool IsRunning(Corvane::Time now) const { return start <= now && now < end; }
};

// Timed events: their plan, the player's part in them, and what they sell. A callback is called exactly once.
class IEventManager {
public:
    using Planning = std::shared_ptr<const std::vector<EventInstance>>;  // never null
    using Collected = std::function<void(const CollectEventRewardResponse& response)>;

    virtual ~IEventManager() = default;

    // All that start within two weeks, also those that have ended, in the plan's order. At once, or when their pictures
    // are known: the callback may outlive who asked.
    virtual void GetEventPlanning(std::function<void(const Planning& events)> callback) = 0;
    virtual std::span<const EventReward> GetEventRewards(EntityId eventId) = 0;
    virtual int GetMaxFreeTickets(EntityId eventId) = 0;
    virtual EventData GetEventPlayData(const std::string& guid) = 0;  // with the id 0 when he has no record of it

    // Entries of the shop; NoEntity when there is none. `premium`: the pass for owners of the battle pass.
    virtual EntityId GetEventTicketOffer(const std::string& guid) = 0;
    virtual EntityId GetEventPremiumOffer(const std::string& guid, bool premium) = 0;

    virtual void CollectEventReward(const std::string& guid, bool paid, Collected callback) = 0;  // the next one
    virtual void CollectEventChest(const std::string& guid, Collected callback) = 0;
    virtual void StartEventMatch(const std::string& guid, std::function<void(bool sent)> callback) = 0;
    virtual int GetUncollectedRewardCount(const std::string& guid) = 0;
};

}  // namespace Korrund
