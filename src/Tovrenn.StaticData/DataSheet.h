#pragma once

#include <functional>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

struct CardDescription;

std::string ItemName(EntityId id);  // the item's name in the game; for an entity that is no item, its name in the data

// Prints the loaded data for designers: the leagues, every card with the statistics of its page at levels 1 and 5, and
// the possible contents of each chest in each league. `describe` returns the description of a card by its asset id, or
// null.
std::string DataSheet(const std::function<const CardDescription*(const std::string& assetId)>& describe);

}  // namespace Korrund
