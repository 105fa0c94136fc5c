/*
 * Evaluates the tables of a season league: rank bands give shares of a prize pool, and medal
 * thresholds give divisions, chests and resets. The look-ups scan in order and stop at the first
 * fit, so bands and medal rows have to be sorted ascending.
 */
#include "Tovrenn.StaticData/Leagues.h"

namespace Korrund {

RECORD(TimedOfferEntry)
RECORD(BotReward)
RECORD(GMatchLeague)
RECORD(GMatchSeasonReset)
RECORD(GMatchSeasonReward)
RECORD(PricePoolRank)
RECORD(GMatchSeasonLeague)
RECORD(LeagueObj)
RECORD(AISetup)
RECORD(AIName)
RECORD(EventObj)
RECORD(GMatchServerSetup)
RECORD(GMatchMakeConfig)
RECORD(GMatchMakingConfig)

float GetPercentForRank(std::span<const PricePoolRank> bands, int rank) {
    for (const PricePoolRank& band : bands)
        if (band.Rank >= rank) return band.Percent;
    return 0;
}

int GetPrizePoolSize(std::span<const PricePoolRank> bands, int pool) {
    int size = 0;
    int before = 0;
    for (const PricePoolRank& band : bands) {
        // Rounding comes before multiplying, as the prize is cut off per rank: ranks 0 to 2 at
        // 0.25 of 99 get 24 each, so 72 and not 74.
        size += static_cast<int>(band.Percent * static_cast<float>(pool)) * (band.Rank + 1 - before);
        before = band.Rank + 1;
    }
    return size;
}

int GetPrizePoolRankCount(std::span<const PricePoolRank> bands) {
    return bands.empty() ? 0 : bands.back().Rank + 1;
}

int GMatchSeasonLeague::GetPrizeForRank(int rank) const {
    return static_cast<int>(GetPercentForRank(pricePoolRanks, rank) * static_cast<float>(pricePoolTotal));
}

EntityId GMatchSeasonLeague::GetChestForMedals(int medals) const {
    const int division = GetDivisionForMedals(medals);
    // Divisions count from 1, so the row is one less, and division 0 has no chest.
    return division ? gMatchSeasonRewards[static_cast<std::size_t>(division) - 1].item : 0;
}

int GMatchSeasonLeague::GetDivisionForMedals(int medals) const {
    // Scans from the top, and a threshold must be exceeded: with rows at 0 and 100 medals, 100
    // gives division 1 and 101 gives 2.
    for (std::size_t row = gMatchSeasonRewards.size(); row > 0; row--)
        if (gMatchSeasonRewards[row - 1].medals < medals) return static_cast<int>(row);
    return 0;
}

int GMatchSeasonLeague::GetResetForMedals(int medals) const {
    for (std::size_t row = gMatchSeasonResets.size(); row > 0; row--)
        if (gMatchSeasonResets[row - 1].medals < medals) return gMatchSeasonResets[row - 1].reset;
    return 0;
}

int GMatchSeasonLeague::GetPrizePoolSize() const {
    return Korrund::GetPrizePoolSize(pricePoolRanks, pricePoolTotal);
}
int GMatchSeasonLeague::GetPrizePoolRankCount() const {
    return Korrund::GetPrizePoolRankCount(pricePoolRanks);
}

}  // namespace Korrund
