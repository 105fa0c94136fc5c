#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"

// How a scene file names what the game's data has: a card by its asset id, a unit by that of its card, and either by
// its number. What isn't there is a mistake in that line of the file.

namespace Korrund {

struct CardName {
    EntityId id = 0;
};
struct UnitName {
    EntityId id = 0;
};
struct CardList {
    std::vector<EntityId> ids;
};

bool FromText(std::string_view text, CardName& card);
bool FromText(std::string_view text, UnitName& unit);
bool FromText(std::string_view text, CardList& cards);

std::vector<std::string> WordsOf(std::string_view list);

}  // namespace Korrund
