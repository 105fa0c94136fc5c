#pragma once

#include <array>
#include <span>

#include "Tovrenn.Match/model/MatchMap.h"

// Where a card may come onto the field: the same for the servers and for a match without them.
namespace Korrund::DeployRule {

using Areas = std::array<std::uint8_t, static_cast<std::size_t>(AreaType::Null) + 1>;  // 1 or 0, by AreaType

// A card with the check goes to the open areas of its team, any other to all areas of both.
Areas AllowedAreas(bool enemyAreaCheck, std::uint32_t team, const Areas& open);
// Row by row, 1 in the allowed areas. A card with the level check keeps off the obstacles.
void FillCells(std::span<const MatchMap::Area> areas, const Areas& allowed, bool levelCheck, int columns,
               std::span<std::uint8_t> cells);

}  // namespace Korrund::DeployRule
