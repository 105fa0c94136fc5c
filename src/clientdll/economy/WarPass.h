#pragma once

namespace Korrund {

class World;
struct Player;
struct WarPassData;

// The pass of the current season: the last of his `warpass`, added if he has none for it. Its medals and league follow
// his own. Tokens are an item (Give, Take), and add the steps that they reach.
WarPassData& CurrentPass(World& world, Player& player);

}  // namespace Korrund
