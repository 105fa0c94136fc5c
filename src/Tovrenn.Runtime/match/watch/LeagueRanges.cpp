/*
 * Merges neighbouring leagues with the same name into ranges of medals, and turns saved or own
 * medals into indices of these ranges. Each new range closes the one before it, so only the last
 * one stays open.
 */
#include "Tovrenn.Runtime/match/watch/LeagueRanges.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

LeagueRanges LeagueRanges::OfTheLadder() {
    LeagueRanges ranges;
    for (const EntityId id : StaticDataManager::Leagues()) {
        const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(id);
        if (league && !StaticDataManager::IsTutorialLeague(id))
            ranges.AddLeague(Localisation::GetLocaleText("item", league->sceneAssetId + "_name"), league->sceneAssetId,
                             StaticDataManager::GetMedalForLeague(id));
    }
    return ranges;
}

void LeagueRanges::AddLeague(std::string label, std::string sceneAssetId, int medals) {
    // Divisions of A at 0 and 100, then B at 300, give A from 0 to 300 and B from 300 up. Only
    // neighbours are compared.
    if (!ranges_.empty() && ranges_.back().label == label) return;
    if (!ranges_.empty()) ranges_.back().maxMedals = medals;
    ranges_.push_back({std::move(label), std::move(sceneAssetId), medals});
}

int LeagueRanges::FirstFrom(int Range::*bound, int medals, int otherwise) const {
    const auto found = std::ranges::find_if(ranges_, [&](const Range& range) { return range.*bound >= medals; });
    return found == ranges_.end() ? otherwise : static_cast<int>(found - ranges_.begin());
}

int LeagueRanges::GetMinRankIndex(int lastMinMedals, std::optional<int> ownLeagueMedals) const {
    if (lastMinMedals >= 0) return FirstFrom(&Range::minMedals, lastMinMedals, 0);
    return ownLeagueMedals ? FirstFrom(&Range::minMedals, *ownLeagueMedals, static_cast<int>(ranges_.size()) - 1) : 0;
}

int LeagueRanges::GetMaxRankIndex(int lastMaxMedals, std::optional<int> ownLeagueMedals) const {
    if (lastMaxMedals >= 0) return FirstFrom(&Range::maxMedals, lastMaxMedals, 0);
    // With limits 300, 600 and -1, own medals of 300 look for 301, find index 1 and give 2. The
    // open range never matches, so the final +1 stays inside the list.
    return FirstFrom(&Range::maxMedals, ownLeagueMedals.value_or(0) + 1, static_cast<int>(ranges_.size()) - 2) + 1;
}

}  // namespace Korrund
