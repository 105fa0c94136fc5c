#pragma once

#include "Tovrenn.Contract/RewardResult.h"

// The gold mine. A player always has one: the first of the game's data, then what he buys; when its life is over, the
// one that is tagged "Empty".

namespace Korrund {

class World;
struct GGoldMineFeature;
struct Player;

bool IsNextStep(const Player& player, const GGoldMineFeature& step);

// The new one begins its life now. What the old one held is credited, and told in the bundle.
RewardResult ReplaceMine(World& world, Player& player, EntityId mine);
// The same, but the gold is handed over, to be given later.
RewardItem ExchangeMine(World& world, Player& player, EntityId mine);

}  // namespace Korrund
