#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/ShopPrice.h"
#include "base/Fields.h"
#include "base/Time.h"

namespace Korrund {

class ISession;
struct Purchase;
struct SpecialOffer;

// A bundle that is sold for a limited time, as the shop, the battle page and its own popup show it.
struct SpecialOfferData {
    bool isOneTimeOffer = false;
    EntityId staticId = 0, entryId = 0, itemId = 0;  // ids of the offer, its entry, and the item on sale
    std::string guid{};
    std::string assetId{};  // determines the offer's artwork and name
    ShopPrice price{};      // the same price in every league
    Time expirationTime{};
    std::vector<AmountTable> items{};  // empty unless the offer sells a chest with fixed contents

    // Empty when the game's data lack the offer or its entry. With a league, the offer contains that league's chests.
    static std::optional<SpecialOfferData> Of(const SpecialOffer& offer, EntityId leagueId = NoEntity);
    static std::optional<SpecialOfferData> Find(ISession& session, const std::string& guid);

    bool SellsCard() const;
    Purchase ToPurchase() const;  // asks for a confirmation before checking the balance
    void Log(std::string_view analyticsEvent) const;
};

// All special offers for the player except that of the wallet. Their guids are stored as his last special offers.
std::vector<SpecialOfferData> ListSpecialOffers(ISession& session);

// Returns the oldest offer that began after the last announced one.
std::optional<SpecialOffer> GetNewestOffer(std::vector<SpecialOffer> offers, std::int32_t lastTime,
                                           const std::string& lastGuid);
std::int32_t StartOf(const SpecialOffer& offer);  // in whole seconds

// The value of the offers, from content/ui/specialoffersconfig.json.
struct SpecialOffersConfig {
    struct SpecialOfferConfig {
        std::string name;
        EntityId id = 0;
        float discount = 0;  // the offer's value divided by its price: 1.4 means 40 % more
        FIELDS(SpecialOfferConfig, name, id, discount)
    };
    std::vector<SpecialOfferConfig> configs;
    FIELDS(SpecialOffersConfig, configs)

    static constexpr const char* Path = "ui/specialoffersconfig";
    const SpecialOfferConfig* GetConfigById(EntityId id) const;
};

std::optional<int> BonusPercent(float discount);  // rounded to tens; empty when the bonus is too small to be shown

}  // namespace Korrund
