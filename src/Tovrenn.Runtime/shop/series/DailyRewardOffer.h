#pragma once

#include <span>
#include <string>
#include <vector>

#include "Tovrenn.Runtime/core/ShopPrice.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

// A series of daily chests that is on sale. The contents are those of all its days together.
struct DailyRewardOffer {
    EntityId offerId = 0;  // the shop entry
    std::string offerAssetId{}, chestAssetId{};
    int amount = 0;      // days
    float discount = 0;  // of a day's price, against the shortest series: -0.25 for a quarter less
    ShopPrice price{};
    int rareDrop = 0, epicDrop = 0, uniqueDrop = 0, totalCards = 0, heroTokens = 0;
};

EntityId ChestOfSeries(EntityId series, EntityId leagueId);  // `series` is a GDailyReward; NoEntity when it is none

// Those of the entries that sell a series of that chest, the shortest first.
std::vector<DailyRewardOffer> SeriesOffers(std::span<const EntityId> entries, EntityId league, EntityId chest);

}  // namespace Korrund
