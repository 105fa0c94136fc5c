#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.Runtime/core/ShopPrice.h"
#include "Tovrenn.StaticData/Items.h"
#include "base/Fields.h"
#include "base/Time.h"

namespace Korrund {

class ISession;
struct Purchase;
struct SpecialOffer;

// A bundle that is sold for a while, as the shop, the battle page and its own popup show it.
struct SpecialOfferData {
    bool isOneTimeOffer = false;
    EntityId staticId = 0, entryId = 0, itemId = 0;  // the GShopSpecialOffer, its GShopEntry, and what that sells
    std::string guid{};
    std::string assetId{};  // names its artwork and its name
    ShopPrice price{};      // the same in every league
    Corvane::Time expirationTime{};
    std::vector<AmountTable> items{};  // none when it sells no chest of fixed content

    // Nothing when the game's data lack the offer or its entry. With a league, chests in it are that league's own.
    static std::optional<SpecialOfferData> Of(const SpecialOffer& offer, EntityId leagueId = NoEntity);
    static std::optional<SpecialOfferData> Find(ISession& session, const std::string& guid);

    bool SellsCard() const;
    Purchase ToPurchase() const;  // the question comes before the balance
    void Log(std::string_view analyticsEvent) const;
};

// All that the player is offered but the wallet's. Their guids are kept as his last special offers.
std::vector<SpecialOfferData> ListSpecialOffers(ISession& session);

// The oldest that began after the one that was announced last.
std::optional<SpecialOffer> GetNewestOffer(std::vector<SpecialOffer> offers, std::int32_t lastTime,
                                           const std::string& lastGuid);
std::int32_t StartOf(const SpecialOffer& offer);  // whole seconds

// What the offers are worth, in content/ui/specialoffersconfig.json.
struct SpecialOffersConfig {
    struct SpecialOfferConfig {
        std::string name;
        EntityId id = 0;
        float discount = 0;  // its worth in parts of its price: 1.4 for 40 % more
        FIELDS(SpecialOfferConfig, name, id, discount)
    };
    std::vector<SpecialOfferConfig> configs;
    FIELDS(SpecialOffersConfig, configs)

    static constexpr const char* Path = "ui/specialoffersconfig";
    const SpecialOfferConfig* GetConfigById(EntityId id) const;
};

std::optional<int> BonusPercent(float discount);  // in tens; nothing for one that isn't worth telling

}  // namespace Korrund
