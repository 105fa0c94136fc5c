/*
 * Turns hand-made match results into the outcome and rewards shown to the local player. ResultWith
 * seats the players, MatchOutcome judges the result from the side of the human one, and
 * MatchSpoils sorts the rewards. No lobby or running match is needed.
 */
#include <gtest/gtest.h>

#include "Tovrenn.Runtime/match/results/MatchOutcome.h"

namespace Korrund {
namespace {

// Players alternate between the teams. `towers` are the towers left to each player. The player at index `human` is the
// local one.
MatchResultData ResultWith(const std::vector<int>& towers, int human, std::uint32_t winner) {
    MatchResultData result;
    result.winnerTeamId = winner;
    // The signed size lets a seat be compared with human, where -1 fits no seat and so describes a
    // match without a local player.
    for (int seat = 0; seat < std::ssize(towers); seat++) {
        MatchResultData::Player& player = result.players.emplace_back();
        player.teamId = static_cast<std::uint32_t>(seat % 2);
        player.towers = towers[static_cast<std::size_t>(seat)];
        player.isHuman = seat == human;
    }
    return result;
}

TEST(MatchOutcome, IsSeenFromThePlayersSide) {
    using enum EMatchResult;
    // A side scores the towers the other side has lost, out of 3 with two players and 4 with four.
    // Towers {2, 1} give the first player 3 - 1 = 2 against 3 - 2 = 1. A knock-out raises the
    // winner to the full 3 or 4. Winner 255 is neither team and means a draw. Without a local
    // player the scores are seen from team 0, yet the state is a win even when team 1 has won.
    const struct {
        const char* what;
        std::vector<int> towers;
        int human;
        std::uint32_t winner;
        bool isKo, isFlawless;
        EMatchResult expected;
        int own, others;
    } cases[] = {
        {"on points", {2, 1}, 0, 0, false, false, win, 2, 1},
        {"from team 1", {2, 1}, 1, 0, false, false, lose, 1, 2},
        {"a knock-out counts all", {2, 2}, 0, 0, true, false, fullwin, 3, 1},
        {"flawless", {2, 3}, 1, 1, true, true, flawlessWin, 3, 0},
        {"the other's flawless win", {3, 2}, 1, 0, true, true, lose, 0, 3},
        {"a draw is never flawless", {3, 3}, 0, 255, false, true, draw, 0, 0},
        {"teams count from four", {2, 2, 2, 1}, 2, 0, false, false, win, 1, 0},
        {"a team's knock-out", {2, 2, 2, 1}, 0, 0, true, false, fullwin, 4, 0},
        {"who watches doesn't lose", {2, 3}, -1, 1, false, false, win, 0, 1},
    };
    for (const auto& one : cases) {
        MatchResultData result = ResultWith(one.towers, one.human, one.winner);
        result.koWin = one.isKo, result.flawlessWin = one.isFlawless;
        const MatchOutcome outcome(result);
        EXPECT_EQ(outcome.victoryState, one.expected) << one.what;
        EXPECT_EQ(outcome.BlueScore(), one.own) << one.what;
        EXPECT_EQ(outcome.RedScore(), one.others) << one.what;
    }
}

TEST(MatchSpoils, KeepFlawlessGoldApartAndShowTheFirstChest) {
    MatchResultData result;
    // The 100 gold already contains the flawless bonus of 20, leaving 80. Of the two chests the
    // one listed first is shown, although chest01 has the lower number.
    result.rewards = {{"chest02", 7, 1}, {"gold", 51, 100}, {"chest01", 8, 1}};
    const MatchSpoils spoils(result, 20);
    EXPECT_EQ(spoils.gold, 80);
    EXPECT_EQ(spoils.goldBonus, 20);
    EXPECT_EQ(spoils.chestId, "chest02");
}

}  // namespace
}  // namespace Korrund
