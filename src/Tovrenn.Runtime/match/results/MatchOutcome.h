#pragma once

#include <array>

#include "Tovrenn.Match/model/MatchResultData.h"
#include "base/Enum.h"

namespace Korrund {

ENUM(EMatchResult, flawlessWin, fullwin, win, lose, draw)

// How a match has ended for this phone's player. Who only watches is on the side of team 0, and loses nothing.
struct MatchOutcome {
    explicit MatchOutcome(const MatchResultData& result);

    std::uint32_t blueTeamId = 0, redTeamId = 1;  // his own, and the other
    std::array<int, 2> teamScores{};              // stars, by team
    EMatchResult victoryState = EMatchResult::draw;

    int BlueScore() const { return teamScores[blueTeamId & 1]; }
    int RedScore() const { return teamScores[redTeamId & 1]; }
};

// What a match has brought besides medals and experience.
struct MatchSpoils {
    // The gold of the result has that of a flawless win in it, which is shown apart.
    MatchSpoils(const MatchResultData& result, int flawlessGold);

    int gold = 0, goldBonus = 0;
    std::string chestId;  // the first one; empty for none
};

}  // namespace Korrund
