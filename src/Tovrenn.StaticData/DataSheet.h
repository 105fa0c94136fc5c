#pragma once

#include <functional>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

struct CardDescription;

std::string ItemName(EntityId id);  // as players read it; what is no item has its name in the data

// The loaded data as a designer reads it: the ladder, every card with what its page says at levels 1 and 5, and what
// each chest can hold in each league. `describe` gives the description of a card by its asset id, or null.
std::string DataSheet(const std::function<const CardDescription*(const std::string& assetId)>& describe);

}  // namespace Korrund
