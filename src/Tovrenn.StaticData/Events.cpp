/*
 * Works out tournament prizes by picking an item's pool and handing it, with the rank bands, to
 * the functions that leagues use too; the RECORD lines of the event types stand next to this.
 */
#include "Tovrenn.StaticData/Events.h"

namespace Korrund {

RECORD(EventAction)
RECORD(GEvent)
RECORD(GEventTournament)
RECORD(GEventTournament2vs2)
RECORD(EventReward)
RECORD(GEventRewardRoad::ChestData)
RECORD(GEventRewardRoad)
RECORD(EventPlanning)
RECORD(GEventPlanner)
RECORD(GEventBaseFeature)
RECORD(GEventTicketFeature)
RECORD(GEventPremiumFeature)
RECORD(GTournament)
RECORD(PricePoolItem)
RECORD(GTournaments)

int GTournaments::GetPrizePoolSizeForItem(EntityId itemId, bool premium) const {
    // The first fitting row wins. With premium set, that may be a plain row too if it stands
    // first.
    for (const PricePoolItem& row : pricePoolItems)
        if (row.item == itemId && (premium || !row.premium)) return row.poolsize;
    return 0;
}

float GTournaments::GetRankRewardPercent(int rank) const {
    return GetPercentForRank(pricePoolRanks, rank);
}

int GTournaments::GetPrizeForItemAndRank(EntityId item, int rank, bool premium) const {
    // Cut off, not rounded to the nearest: a share of 0.25 of 1001 gives 250.
    return static_cast<int>(GetRankRewardPercent(rank) * static_cast<float>(GetPrizePoolSizeForItem(item, premium)));
}

int GTournaments::GetEffectiveTotalPrizePoolSizeForItem(EntityId itemId, bool premium) const {
    return GetPrizePoolSize(pricePoolRanks, GetPrizePoolSizeForItem(itemId, premium));
}

int GTournaments::GetPrizePoolRankCount() const {
    return Korrund::GetPrizePoolRankCount(pricePoolRanks);
}

}  // namespace Korrund
