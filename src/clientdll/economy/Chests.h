#pragma once

#include <vector>

#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.StaticData/EntityId.h"
#include "clientdll/Chance.h"

namespace Korrund {

bool IsChest(EntityId item);

// Draws the contents of a chest, each item once. Cards come from its own pool, or else from the league's.
std::vector<RewardItem> DrawChest(Chance chance, EntityId chest, EntityId league);

// Adds the amount to the item's row, or adds a row. An amount of 0 adds no row.
void AddItem(std::vector<RewardItem>& items, EntityId item, std::int64_t amount);

}  // namespace Korrund
