#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Fields.h"

namespace Korrund {

class World;
struct Player;

// Scores of all participants, real or simulated, in one competition: a tournament's round, an event. A board has a
// name.
std::string EventBoard(const std::string& eventGuid);  // used by the community service to rank players and clans

struct Score {
    std::string player;  // his dbid
    std::int32_t points = 0;
    FIELDS(Score, player, points)
};

void AddScore(World& world, const std::string& board, const Player& player, std::int64_t points);
void SetScore(World& world, const std::string& board, const Player& player, std::int64_t points);
std::int32_t ScoreOf(World& world, const std::string& board, const std::string& dbid);
std::vector<Score> ScoresOn(World& world, const std::string& board);  // scores above 0, unsorted
void ClearScores(World& world, const std::string& board);             // before the next round
void ForgetScores(World& world, const std::string& board);            // when there is no next one

}  // namespace Korrund
