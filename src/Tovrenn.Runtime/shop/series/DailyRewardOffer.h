#pragma once

#include <span>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "Tovrenn.StaticData/ShopPrice.h"

namespace Korrund {

// A series of daily chests on sale. The contents are the sum of all days.
struct DailyRewardOffer {
    EntityId offerId = 0;  // id of the shop entry
    std::string offerAssetId{}, chestAssetId{};
    int amount = 0;      // number of days
    float discount = 0;  // change of the price for a day, compared with the shortest series: -0.25 means a quarter less
    ShopPrice price{};
    int rareDrop = 0, epicDrop = 0, uniqueDrop = 0, totalCards = 0, heroTokens = 0;
};

EntityId ChestOfSeries(EntityId series, EntityId leagueId);  // NoEntity when `series` isn't a GDailyReward

// The entries that sell a series of this chest, the shortest first.
std::vector<DailyRewardOffer> SeriesOffers(std::span<const EntityId> entries, EntityId league, EntityId chest);

}  // namespace Korrund
