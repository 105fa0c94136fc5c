#pragma once

#include <cstddef>

namespace Korrund {

class OnlineMatch;
class World;
struct MatchResultData;
struct Player;

// Counts the actions of the player in that seat for his quests and his profile. Ranked and event matches count fully, a
// duel only as a duel, practice not at all.
void CountMatch(World& world, Player& player, const OnlineMatch& match, const MatchResultData& result,
                std::size_t seat);

}  // namespace Korrund
