#pragma once

#include <string_view>

#include "Tovrenn.Contract/RewardResult.h"

// A player's quests. Each list of the game's data fills and renews itself by its GQuestList:
//   - Linear quests begin with the initial ones, and each that is collected is followed by its `next`.
//   - Conditional quests are drawn from those that he can do. One that runs out is replaced at once; the place of one
//     that was collected stays free for the list's cooldown.
//   - With `refreshAllQuest` they run out together instead, and free places wait for that.
// A finished quest never runs out. Inhabitants have none.

namespace Korrund {

class World;
struct Player;

// Both throw a Refusal when he has no such quest, or when it isn't in the required state.
RewardResult CollectQuest(World& world, Player& player, std::string_view guid);
void ExchangeQuest(World& world, Player& player, std::string_view guid);

// For developers: puts the quest at the start of its list, without progress.
void AssignQuest(World& world, Player& player, EntityId quest);

}  // namespace Korrund
