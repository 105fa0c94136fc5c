#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Fields.h"

namespace Korrund {

class World;
struct Player;

// Points of all who take part in something, real or simulated: a tournament's round, an event. A board has a name.
std::string EventBoard(const std::string& eventGuid);  // the community service ranks players and clans by it

struct Score {
    std::string player;  // his dbid
    std::int32_t points = 0;
    FIELDS(Score, player, points)
};

void AddScore(World& world, const std::string& board, const Player& player, std::int64_t points);
void SetScore(World& world, const std::string& board, const Player& player, std::int64_t points);
std::int32_t ScoreOf(World& world, const std::string& board, const std::string& dbid);
std::vector<Score> ScoresOn(World& world, const std::string& board);  // those above 0, in no order
void ClearScores(World& world, const std::string& board);             // for its next round

}  // namespace Korrund
