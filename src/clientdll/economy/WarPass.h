#pragma once

namespace Korrund {

class World;
struct Player;
struct WarPassData;

// The pass of the season that runs: the last of his `warpass`, appended when he has none for it yet. Its medals and
// league follow his own. Tokens are an item (Give, Take), and append the steps that they reach.
WarPassData& CurrentPass(World& world, Player& player);

}  // namespace Korrund
