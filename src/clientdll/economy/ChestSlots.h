#pragma once

#include <cstdint>
#include <vector>

#include "Tovrenn.Contract/RewardResult.h"
#include "base/Time.h"

// The chests that wait for a player: four won ones, of which one unlocks at a time, and the free chest, which comes
// back by itself. All of these throw a Refusal when the slot isn't as they need it.

namespace Korrund {

class World;
struct Player;

void UnlockChest(World& world, Player& player, int slot);
// One value for each slot: smaller ones unlock earlier, each at the moment at which the one before it is ready.
void QueueChests(World& world, Player& player, const std::vector<std::uint32_t>& queue);

enum class ChestOpening { WhenReady, ForGems };  // for gems: nothing is charged once it is ready
RewardResult OpenChest(World& world, Player& player, int slot, ChestOpening opening);

}  // namespace Korrund
