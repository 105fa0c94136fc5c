#pragma once

#include <string>

namespace Korrund {

class World;
struct Player;

// Adds the achievement and pays its rewards. Does nothing when the player has it already.
void Achieve(World& world, Player& player, const std::string& name);

}  // namespace Korrund
