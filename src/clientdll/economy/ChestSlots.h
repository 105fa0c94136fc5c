#pragma once

#include <cstdint>
#include <vector>

#include "Tovrenn.Contract/RewardResult.h"
#include "base/Time.h"

// A player's chest slots: four won chests, of which one unlocks at a time, and the free chest, which renews itself. All
// functions throw a Refusal when the slot isn't in the required state.

namespace Korrund {

class World;
struct Player;

void UnlockChest(World& world, Player& player, int slot);
// Sets the order of unlocking, with one value for each slot: smaller ones unlock earlier, each when the previous one is
// ready.
void QueueChests(World& world, Player& player, const std::vector<std::uint32_t>& queue);

enum class ChestOpening { WhenReady, ForGems };  // ForGems: costs nothing if the chest is ready meanwhile
RewardResult OpenChest(World& world, Player& player, int slot, ChestOpening opening);

}  // namespace Korrund
