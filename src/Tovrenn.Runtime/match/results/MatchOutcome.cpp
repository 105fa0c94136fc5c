/*
 * Reduces a raw match result to what the result screens show: the player's side, the stars, the
 * kind of win or loss, and the gold and chest.
 */
#include "Tovrenn.Runtime/match/results/MatchOutcome.h"

#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

// A knockout with 3 as the most stars gives 1 fallen hero; any other ending gives 0.
MatchOutcome::MatchOutcome(const MatchResultData& result) : fallenHeroes(result.koWin ? result.MostStars() - 2 : 0) {
    for (std::uint32_t team = 0; team < teamScores.size(); team++)
        teamScores[team] = result.koWin && result.winnerTeamId == team ? result.MostStars() : result.StarsOf(team);

    // Without a human player, blueTeamId keeps its default of 0.
    for (const MatchResultData::Player& player : result.players)
        if (player.isHuman) blueTeamId = player.teamId;
    redTeamId = 1 - (blueTeamId & 1);

    // The order matters: a draw comes first, and a flawless win takes precedence over a knockout.
    if (result.winnerTeamId == MatchResultData::Draw)
        victoryState = EMatchResult::draw;
    else if (result.IsPlayedByPlayer() && blueTeamId != result.winnerTeamId)
        victoryState = EMatchResult::lose;
    else if (result.flawlessWin)
        victoryState = EMatchResult::flawlessWin;
    else
        victoryState = result.koWin ? EMatchResult::fullwin : EMatchResult::win;
}

// A gold reward of 120 with a flawless bonus of 20 becomes gold 100 and goldBonus 20.
MatchSpoils::MatchSpoils(const MatchResultData& result, int flawlessGold) : goldBonus(flawlessGold) {
    for (const MatchResultData::Reward& reward : result.rewards) {
        if (reward.staticId == StaticDataManager::GoldId)
            gold = static_cast<int>(reward.amount) - flawlessGold;
        else if (chestId.empty())
            chestId = reward.assetId;
    }
}

}  // namespace Korrund
