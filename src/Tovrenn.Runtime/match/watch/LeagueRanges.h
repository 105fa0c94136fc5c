#pragma once

#include <optional>
#include <string>
#include <vector>

namespace Korrund {

// The leagues that a spectator can choose. Divisions with the same name form one range of medals.
class LeagueRanges {
public:
    struct Range {
        std::string label, sceneAssetId;
        int minMedals = 0, maxMedals = -1;  // -1: no upper limit
    };

    static LeagueRanges OfTheLadder();
    void AddLeague(std::string label, std::string sceneAssetId, int medals);  // call in ascending order

    const std::vector<Range>& All() const { return ranges_; }
    // The initial selection: the range of the last choice, or, for -1, the player's own league and the next one.
    int GetMinRankIndex(int lastMinMedals, std::optional<int> ownLeagueMedals) const;
    int GetMaxRankIndex(int lastMaxMedals, std::optional<int> ownLeagueMedals) const;

private:
    int FirstFrom(int Range::*bound, int medals, int otherwise) const;

    std::vector<Range> ranges_;
};

}  // namespace Korrund
