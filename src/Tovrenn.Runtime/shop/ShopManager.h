/*
 * Declares the shop that screens query for offers and through which they buy, convert gems and
 * claim rewards. Purchases and conversions report through a callback, while offers and lists are
 * returned directly, as a pointer or an optional where there may be none. Two signals tell
 * listeners that offers have changed.
 */
#pragma once

#include "Tovrenn.Interop/Sender.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/PlayerSessionManager.h"

namespace Korrund {

// The shop of a player who is logged in. It reads the document and requests every change from the servers.
class ShopManager : public PlayerSessionManager, public IShopManager {
public:
    void Created();

    // Buys by guid, whereas PurchaseItem buys by entry id. PurchaseFlow reads an empty result as a
    // purchase that granted nothing.
    void PurchaseOffer(const std::string& guid, Rewarded result) override;
    void PurchaseItem(EntityId offerId, Rewarded result, const std::string& jsonFilter) override;
    void CollectDailyReward(EntityId id, Rewarded result) override;
    // The amount is the gold to receive, not the gems to spend.
    void ConvertGemsToGold(int goldAmount, std::function<void(bool)> callback) override;
    // An empty answer means that there is no price, and the gold popup then keeps its button
    // disabled.
    void GetGemsForGold(int goldAmount, std::function<void(std::optional<int>)> callback) override;

    std::vector<EntityId> GetShopEntriesForLeague(EntityId leagueId, const std::string& jsonFilter,
                                                  bool onlyValid) override;
    // Check for null before use, as Confirm does for an unknown entry.
    const GShopEntry* GetOffer(EntityId offerId) override;

    Subscription ListenOfferChanges(Listener callback) override;
    Subscription ListenSpecialOfferChanges(Listener callback) override;
    std::vector<SpecialOffer> GetSpecialOffers() override;
    std::optional<SpecialOffer> GetSpecialOffer(const std::string& guid) override;
    std::optional<SpecialOffersData> GetCardOffers() override;
    std::optional<SpecialOffersData> GetFortuneChests() override;
    std::optional<SpecialOffersData> GetEmoteOffers() override;
    std::optional<SpecialOffersData> GetSkinOffers() override;
    std::optional<SpecialOffersData> GetTowerSkinOffers() override;
    int GetNewShopItems() override;
    bool IsShopNew(const std::string& shopType) override;

    Time GetLastAdRewardView() override;
    void GetCurrentAdCardOffer(std::function<void(const std::optional<AdOfferResult>&)> callback) override;
    bool IsAdPlacementCapped(const std::string& id) override;

private:
    const std::vector<SpecialOffersData>& Lists() const;
    std::optional<SpecialOffersData> FirstListOf(std::string_view family) const;
    bool IsUnseen(const SpecialOffersData& list) const;
    void AwaitGoods(const Verdict& verdict, Rewarded result);

    // Members are destroyed in reverse order, so sender_ and listeners_ go before the signals.
    Signal<> onCardOffersChanged_, onSpecialOffersChanged_;
    Subscriptions listeners_;
    Sender sender_;
};

}  // namespace Korrund
