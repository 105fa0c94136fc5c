#pragma once

#include <optional>
#include <string>
#include <vector>

namespace Korrund {

// The leagues that a watcher chooses between: divisions of one name are one range of medals.
class LeagueRanges {
public:
    struct Range {
        std::string label, sceneAssetId;
        int minMedals = 0, maxMedals = -1;  // the last has no end
    };

    static LeagueRanges OfTheLadder();
    void AddLeague(std::string label, std::string sceneAssetId, int medals);  // from the bottom

    const std::vector<Range>& All() const { return ranges_; }
    // What is chosen at first: by the medals of the last choice, or with -1 the player's own league and the next.
    int GetMinRankIndex(int lastMinMedals, std::optional<int> ownLeagueMedals) const;
    int GetMaxRankIndex(int lastMaxMedals, std::optional<int> ownLeagueMedals) const;

private:
    int FirstFrom(int Range::*bound, int medals, int otherwise) const;

    std::vector<Range> ranges_;
};

}  // namespace Korrund
