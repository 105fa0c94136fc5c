#pragma once

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Tovrenn.Runtime/core/IEventManager.h"
#include "Tovrenn.Runtime/core/PlayerSessionManager.h"
#include "base/Owned.h"
#include "base/Signal.h"

namespace Korrund {

struct GEventBaseFeature;

class EventManager : public PlayerSessionManager, public IEventManager {
public:
    void GetEventPlanning(std::function<void(const Planning& events)> callback) override;
    std::span<const EventReward> GetEventRewards(EntityId eventId) override;
    int GetMaxFreeTickets(EntityId eventId) override;
    EventData GetEventPlayData(const std::string& guid) override;
    EntityId GetEventTicketOffer(const std::string& guid) override;
    EntityId GetEventPremiumOffer(const std::string& guid, bool premium) override;
    void CollectEventReward(const std::string& guid, bool paid, Collected callback) override;
    void CollectEventChest(const std::string& guid, Collected callback) override;
    void StartEventMatch(const std::string& guid, std::function<void(bool sent)> callback) override;
    int GetUncollectedRewardCount(const std::string& guid) override;

    static std::string GetEventFilter(const std::string& guid);  // filter for the event's entries in the shop
    // Whether a ticket or pass is valid for that event: for all events of the kind `rtti`, or only for this one.
    static bool FeatureAppliesTo(const GEventBaseFeature& feature, EntityId eventId, std::int32_t rtti);

private:
    void Rebuild();
    void CompleteIfDescribed();
    std::vector<EntityId> ShopEntries(const std::string& guid, bool onlyValid);

    std::vector<std::function<void(const Planning&)>> waiting_;
    std::shared_ptr<std::vector<EventInstance>> eventList_;
    std::size_t descriptionsMissing_ = 0;  // descriptions still to be loaded; the list is complete at 0
    float offset_ = 0;                     // time offset used for the list
    Time lastUpdateTime_;                  // servers' time at which the list was built
    std::vector<Owned<LoadingOperation>> eventDescriptionOps_;
    Subscriptions requests_;
};

}  // namespace Korrund
