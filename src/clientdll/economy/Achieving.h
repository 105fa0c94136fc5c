#pragma once

#include <string>

namespace Korrund {

class World;
struct Player;

// Enters the achievement and pays what the game's data has for it. Nothing happens when he has it already.
void Achieve(World& world, Player& player, const std::string& name);

}  // namespace Korrund
