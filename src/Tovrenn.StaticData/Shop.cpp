/*
 * Computes what a shop entry costs and gives in a league. PriceOf combines GetFinalPrice and
 * Currency; price and amount both go through Scale, which takes the matching league factor from
 * the initial transaction.
 */
#include "Tovrenn.StaticData/Shop.h"

#include <cmath>

#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

RECORD(ShopEntryEntry)
RECORD(SpecialOfferEntry)
RECORD(GShopEntry)
RECORD(GShopConfig)
RECORD(GShopSpecialOffer)
RECORD(GShopDynamicOffer)
RECORD(GShopTimedOffer)

namespace {

int Scale(const GShopEntry& entry, int number, float (GInitialTransaction::*offset)(EntityId, int) const,
          EntityId leagueId) {
    const GInitialTransaction* economy = StaticDataManager::GetInitialTransaction();
    if (!entry.leagueOffsetTable || !economy || !StaticDataManager::GetEntityComponent<GCard>(entry.item))
        return number;
    // Rounds up: 10 with a factor of 1.25 gives 12.5 and returns 13.
    return static_cast<int>(std::ceil(static_cast<float>(number) * (economy->*offset)(leagueId, entry.GetRarity())));
}

}  // namespace

// The return type is qualified because inside the class `Currency` means this method. Matching is
// exact: "gold" gives unknown.
Korrund::Currency GShopEntry::Currency() const {
    if (resource == "Gold") return Korrund::Currency::Gold;
    if (resource == "Gems") return Korrund::Currency::Gems;
    if (resource == "HToken") return Korrund::Currency::HToken;
    return Korrund::Currency::unknown;
}

// 0 for an item that is not a card; Scale tests for that before it calls this.
int GShopEntry::GetRarity() const {
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(item);
    return card ? card->rarity : 0;
}

int GShopEntry::GetFinalPrice(EntityId leagueId) const {
    return Scale(*this, price, &GInitialTransaction::GetPriceOffset, leagueId);
}
int GShopEntry::GetFinalAmount(EntityId leagueId) const {
    return Scale(*this, amount, &GInitialTransaction::GetAmountOffset, leagueId);
}

ShopPrice PriceOf(const GShopEntry& entry, EntityId leagueId) {
    return {entry.GetFinalPrice(leagueId), entry.Currency()};
}

}  // namespace Korrund
