#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"

// Converts the names in scene files: a card is named by its asset id, a unit by the asset id of its card, and both by
// their number, too. An unknown name is reported as an error in that line of the file.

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
