#include "Tovrenn.Runtime/shop/series/DailyRewardOffer.h"

#include <algorithm>

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

void SumUp(const GCycleChest& chest, DailyRewardOffer& offer) {
    const int days = offer.amount;
    offer.chestAssetId = chest.assetId;
    offer.rareDrop = chest.RareDrops * days;
    offer.epicDrop = chest.EpicDrops * days;
    offer.uniqueDrop = chest.UniqueDrops * days;
    offer.totalCards = days * (chest.NormalDrops * chest.NormalMin + chest.RareDrops * chest.RareMin +
                               chest.EpicDrops * chest.EpicMin + chest.UniqueDrops * chest.UniqueMin);
    for (const RangeData& row : chest.statics)
        if (row.Item == StaticDataManager::HTokenId) offer.heroTokens = row.min * days;
}

float WholePriceOfADay(const DailyRewardOffer& offer) {
    return static_cast<float>(offer.amount > 0 ? offer.price.Quantity / offer.amount : 0);
}

}  // namespace

EntityId ChestOfSeries(EntityId series, EntityId leagueId) {
    const auto* reward = StaticDataManager::GetEntityComponent<GDailyReward>(series);
    return reward ? StaticDataManager::GetChestForLeague(reward->item, leagueId) : NoEntity;
}

std::vector<DailyRewardOffer> SeriesOffers(std::span<const EntityId> entries, EntityId leagueId, EntityId chestId) {
    using Data = StaticDataManager;
    std::vector<DailyRewardOffer> offers;
    const auto* chest = Data::GetEntityComponent<GCycleChest>(chestId);
    for (const EntityId id : entries) {
        const auto* entry = Data::GetEntityComponent<GShopEntry>(id);
        const auto* series = entry ? Data::GetEntityComponent<GDailyRewardFeature>(entry->item) : nullptr;
        if (!chest || !series || !Data::GetEntityComponent<GDailyReward>(series->reward)) continue;
        offers.push_back({.offerId = id,
                          .offerAssetId = entry->assetId,
                          .amount = series->days,
                          .price = PriceOf(*entry, leagueId)});
        SumUp(*chest, offers.back());
    }
    std::ranges::stable_sort(offers, {}, &DailyRewardOffer::amount);
    const float reference = offers.empty() ? 0 : WholePriceOfADay(offers.front());
    for (DailyRewardOffer& offer : offers)
        if (reference > 0 && offer.amount > 0) offer.discount = WholePriceOfADay(offer) / reference - 1;
    return offers;
}

}  // namespace Korrund
