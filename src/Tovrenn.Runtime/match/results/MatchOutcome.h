#pragma once

#include <array>

#include "Tovrenn.Match/model/MatchResultData.h"
#include "base/Enum.h"

namespace Korrund {

ENUM(EMatchResult, flawlessWin, fullwin, win, lose, draw)

// A match's result for this device's player. A spectator counts as a member of team 0, and never loses.
struct MatchOutcome {
    explicit MatchOutcome(const MatchResultData& result);

    std::uint32_t blueTeamId = 0, redTeamId = 1;  // the player's own team, the opponents
    std::array<int, 2> teamScores{};              // stars of each team
    EMatchResult victoryState = EMatchResult::draw;
    int fallenHeroes = 0;  // of the losers, when their fall decided: it brings the winner all stars

    int BlueScore() const { return teamScores[blueTeamId & 1]; }
    int RedScore() const { return teamScores[redTeamId & 1]; }
};

// A match's rewards besides medals and experience.
struct MatchSpoils {
    // The result's gold includes the bonus for a flawless win, which is shown separately.
    MatchSpoils(const MatchResultData& result, int flawlessGold);

    int gold = 0, goldBonus = 0;
    std::string chestId;  // the first chest; empty when there is none
};

}  // namespace Korrund
