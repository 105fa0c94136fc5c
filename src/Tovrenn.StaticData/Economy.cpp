/*
 * Reads factors out of the economy's tables by rarity, and by league or card level. Input that
 * matches no row or column gets a fixed fallback, so callers need no check of their own.
 */
#include "Tovrenn.StaticData/Economy.h"

#include <algorithm>
#include <span>

namespace Korrund {

RECORD(GCardLevel)
RECORD(GCardUpgrade)
RECORD(GEntityRarityOffset)
RECORD(TournamentOffset)
RECORD(CardObj)
RECORD(ResourceObj)
RECORD(FTUEObj)
RECORD(AchievementObj)
RECORD(FTUEConfig)
RECORD(GEmote)
RECORD(GAvatar)
RECORD(GTower)
RECORD(AdPlacement)
RECORD(VNTRConversion)
RECORD(GInitialTransaction)
RECORD(LevelObj)
RECORD(GMatchPlayer)
RECORD(GMatchPlayerLevel)

namespace {

float OffsetFor(std::span<const GEntityRarityOffset> rows, EntityId leagueId, int rarity) {
    // The first row for the league wins; later ones for the same league are ignored.
    for (const GEntityRarityOffset& row : rows)
        if (row.League == leagueId) return row.GetOffset(rarity);
    return 1;
}

}  // namespace

float GEntityRarityOffset::GetOffset(int rarity) const {
    const float columns[] = {normal, rare, epic, unique, legendary};
    return rarity >= 0 && rarity <= 4 ? columns[rarity] : 1;
}

float GetLevelModifier(const GInitialTransaction* economy, int level, int rarity) {
    if (!economy || economy->gCardLevels.empty() || rarity < 0 || rarity > 4) return 0.1f;
    // Levels beyond the table use its nearest end: with 10 rows, level 12 reads row 9 and level -1
    // reads row 0. The check for an empty table must come first, or there would be no row to clamp
    // to.
    const GCardLevel& row = economy->gCardLevels[static_cast<std::size_t>(
        std::clamp(level, 0, static_cast<int>(economy->gCardLevels.size()) - 1))];
    const float columns[] = {row.normal, row.rare, row.epic, row.unique, row.legendary};
    return columns[rarity];
}

float GInitialTransaction::GetPriceOffset(EntityId leagueId, int rarity) const {
    return OffsetFor(ShopPriceOffsets, leagueId, rarity);
}
float GInitialTransaction::GetAmountOffset(EntityId leagueId, int rarity) const {
    return OffsetFor(ShopAmountOffsets, leagueId, rarity);
}

}  // namespace Korrund
