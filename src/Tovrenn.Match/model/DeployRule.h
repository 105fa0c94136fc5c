#pragma once

#include <array>
#include <span>

#include "Tovrenn.Match/model/MatchMap.h"

// Where cards may be deployed. Online and offline matches both use it.
namespace Korrund::DeployRule {

// 1 for allowed areas, indexed by AreaType
using Areas = std::array<std::uint8_t, static_cast<std::size_t>(AreaType::Null) + 1>;

// With the check, a card is allowed in the open areas of its team; without, in all areas of both teams.
Areas AllowedAreas(bool enemyAreaCheck, std::uint32_t team, const Areas& open);
// Writes 1 for cells in the allowed areas, row by row. With the level check, cells with obstacles are excluded.
void FillCells(std::span<const MatchMap::Area> areas, const Areas& allowed, bool levelCheck, int columns,
               std::span<std::uint8_t> cells);

}  // namespace Korrund::DeployRule
