#pragma once

#include "Tovrenn.Contract/RewardResult.h"

// The gold mine. A player always has one: the first of the game's data, then the one he bought last; after its
// lifetime, the one that is tagged "Empty".

namespace Korrund {

class World;
struct GGoldMineFeature;
struct Player;

bool IsNextStep(const Player& player, const GGoldMineFeature& step);

// Starts the new mine's lifetime. The gold of the old one is credited, and reported in the bundle.
RewardResult ReplaceMine(World& world, Player& player, EntityId mine);
// The same, but the gold is returned, for the caller to give.
RewardItem ExchangeMine(World& world, Player& player, EntityId mine);

}  // namespace Korrund
