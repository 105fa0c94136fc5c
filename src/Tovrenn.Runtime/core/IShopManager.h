#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Signal.h"
#include "base/Time.h"

namespace Korrund {

struct AdOfferResult;
struct GShopEntry;
struct RewardResult;
struct SpecialOffer;
struct SpecialOffersData;

// The shop's offers. A callback is called exactly once, with nothing when the request has failed. Only one purchase can
// run at a time, because the rewards of two couldn't be told apart. The records of offers are in PlayerDocRecords.h.
class IShopManager {
public:
    using Rewarded = std::function<void(const std::optional<RewardResult>& result)>;
    using Listener = std::function<void()>;

    virtual ~IShopManager() = default;

    // --- buying
    virtual void PurchaseOffer(const std::string& guid, Rewarded result) = 0;
    virtual void PurchaseItem(EntityId offerId, Rewarded result, const std::string& jsonFilter = {}) = 0;
    virtual void CollectDailyReward(EntityId id, Rewarded result) = 0;  // collects today's chest of that series
    virtual void ConvertGemsToGold(int goldAmount, std::function<void(bool converted)> callback) = 0;
    virtual void GetGemsForGold(int goldAmount, std::function<void(std::optional<int> gems)> callback) = 0;

    // --- permanent entries
    // The ids are those of entities with a GShopEntry. `onlyValid`: only entries that can be sold to this player,
    // whatever he can afford.
    virtual std::vector<EntityId> GetShopEntriesForLeague(EntityId leagueId, const std::string& jsonFilter,
                                                          bool onlyValid) = 0;
    virtual const GShopEntry* GetOffer(EntityId offerId) = 0;

    // --- changing offers
    [[nodiscard]] virtual Subscription ListenOfferChanges(Listener callback) = 0;  // changes of the card offers
    [[nodiscard]] virtual Subscription ListenSpecialOfferChanges(Listener callback) = 0;
    virtual std::vector<SpecialOffer> GetSpecialOffers() = 0;
    virtual std::optional<SpecialOffer> GetSpecialOffer(const std::string& guid) = 0;  // offers of any family
    virtual std::optional<SpecialOffersData> GetCardOffers() = 0;
    virtual std::optional<SpecialOffersData> GetFortuneChests() = 0;
    virtual std::optional<SpecialOffersData> GetEmoteOffers() = 0;
    virtual std::optional<SpecialOffersData> GetSkinOffers() = 0;
    virtual std::optional<SpecialOffersData> GetTowerSkinOffers() = 0;
    virtual int GetNewShopItems() = 0;  // families with an offer that he hasn't seen; special offers don't count
    virtual bool IsShopNew(const std::string& shopType) = 0;

    // --- videos
    virtual Time GetLastAdRewardView() = 0;
    virtual void GetCurrentAdCardOffer(std::function<void(const std::optional<AdOfferResult>&)> callback) = 0;
    virtual bool IsAdPlacementCapped(const std::string& id) = 0;  // the daily limit is reached
};

}  // namespace Korrund
