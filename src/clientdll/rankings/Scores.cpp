/*
 * Keeps named boards of player scores, each sorted by dbid so that a player is found by binary
 * search. Changes to a single score go through EntryOf, which creates a missing board or entry,
 * while reads use Peek and take what is missing as 0 or empty.
 */
#include "clientdll/rankings/Scores.h"

#include <algorithm>
#include <iterator>

#include "clientdll/Player.h"
#include "clientdll/World.h"
#include "clientdll/economy/Giving.h"

namespace Korrund {

// The scores of a board, by its name. One record for all players, so that days that are caught up write it only once.
struct ScoreBoard {             // by its name
    std::vector<Score> scores;  // sorted by player
    FIELDS(ScoreBoard, scores)
};
RECORD(Score)
RECORD(ScoreBoard)

namespace {

// Inserting at the place found by lower_bound keeps the order on which ScoreOf relies too. The
// reference holds only until the next insertion into the same board.
Score& EntryOf(World& world, const std::string& board, const std::string& dbid) {
    std::vector<Score>& scores = world.All<ScoreBoard>().Add(board).scores;
    const auto place = std::ranges::lower_bound(scores, dbid, {}, &Score::player);
    return place != scores.end() && place->player == dbid ? *place : *scores.insert(place, {dbid, 0});
}

}  // namespace

std::string EventBoard(const std::string& eventGuid) {
    return "event " + eventGuid;
}

void AddScore(World& world, const std::string& board, const Player& player, std::int64_t points) {
    Score& score = EntryOf(world, board, player.document.dbid);
    score.points = Balance(score.points, points);
}

void SetScore(World& world, const std::string& board, const Player& player, std::int64_t points) {
    // Starts from 0, so unlike in AddScore the old score has no part in the result.
    EntryOf(world, board, player.document.dbid).points = Balance(0, points);
}

std::int32_t ScoreOf(World& world, const std::string& board, const std::string& dbid) {
    const ScoreBoard* found = world.All<ScoreBoard>().Peek(board);
    if (!found) return 0;
    const auto place = std::ranges::lower_bound(found->scores, dbid, {}, &Score::player);
    return place != found->scores.end() && place->player == dbid ? place->points : 0;
}

std::vector<Score> ScoresOn(World& world, const std::string& board) {
    std::vector<Score> scores;
    if (const ScoreBoard* found = world.All<ScoreBoard>().Peek(board))
        std::ranges::copy_if(found->scores, std::back_inserter(scores), [](const Score& s) { return s.points > 0; });
    return scores;
}

void ClearScores(World& world, const std::string& board) {
    // The entries stay, with 0 points, and ScoresOn leaves them out until they earn points again.
    for (Score& score : world.All<ScoreBoard>().Add(board).scores) score.points = 0;
}

void ForgetScores(World& world, const std::string& board) {
    world.All<ScoreBoard>().Remove(board);
}

}  // namespace Korrund
