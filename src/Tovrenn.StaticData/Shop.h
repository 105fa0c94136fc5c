#pragma once

#include <string>
#include <vector>

#include "Tovrenn.StaticData/Entity.h"
#include "Tovrenn.StaticData/ShopPrice.h"

namespace Korrund {

struct ShopEntryEntry {
    EntityId ShopEntry = 0;

    FIELDS(ShopEntryEntry, ShopEntry)
};

struct SpecialOfferEntry {
    EntityId Offer = 0;

    FIELDS(SpecialOfferEntry, Offer)
};

struct GShopEntry : GData {
    std::string assetId;
    int amount = 0;
    EntityId item = 0;
    std::string resource;            // the currency: "Gold", "Gems" or "HToken"
    bool leagueOffsetTable = false;  // price and amount of a card differ by league and rarity

    Korrund::Currency Currency() const;
    int GetRarity() const;
    int GetFinalPrice(EntityId leagueId) const;
    int GetFinalAmount(EntityId leagueId) const;

    FIELDS_FROM(GShopEntry, GData, assetId, price, amount, item, resource, leagueOffsetTable)

private:
    int price = 0;  // before the league's factor: nobody else pays or shows it
};

// What the servers take for it in that league, and what all screens show.
ShopPrice PriceOf(const GShopEntry& entry, EntityId leagueId);

struct GShopConfig : GData {
    std::vector<SpecialOfferEntry> DynOffers;

    FIELDS_FROM(GShopConfig, GData, DynOffers)
};

struct GShopSpecialOffer : GData {
    int duration = 0;
    EntityId entry = 0;  // GShopEntry

    FIELDS_FROM(GShopSpecialOffer, GData, duration, entry)
};

struct GShopDynamicOffer : GShopSpecialOffer {
    std::string repeatType;

    FIELDS_FROM(GShopDynamicOffer, GShopSpecialOffer, repeatType)
};

struct GShopTimedOffer : GData {
    std::vector<SpecialOfferEntry> Offers;

    FIELDS_FROM(GShopTimedOffer, GData, Offers)
};

}  // namespace Korrund
