#pragma once

#include <vector>

#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.StaticData/EntityId.h"
#include "clientdll/Chance.h"

namespace Korrund {

bool IsChest(EntityId item);

// The size of it that a player of that league gets; the chest itself when it has only one.
EntityId ChestOfLeague(EntityId chest, EntityId league);

// What the chest holds this time, each item once. Cards come from its own pool, or else from the league's.
std::vector<RewardItem> DrawChest(Chance chance, EntityId chest, EntityId league);

// Adds to the item's row, or makes one. No row is made for nothing.
void AddItem(std::vector<RewardItem>& items, EntityId item, std::int64_t amount);

}  // namespace Korrund
