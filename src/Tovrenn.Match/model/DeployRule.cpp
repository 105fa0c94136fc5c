/*
 * Works out where a card may go, first by choosing area types for a team and then by painting
 * those areas into a grid.
 */
#include "Tovrenn.Match/model/DeployRule.h"

#include <algorithm>

namespace Korrund::DeployRule {

Areas AllowedAreas(bool enemyAreaCheck, std::uint32_t team, const Areas& open) {
    Areas allowed{};
    for (std::size_t i = 0; i < static_cast<std::size_t>(AreaType::Null); i++) {
        // Types from TeamB0 on belong to every team but 0, the ones before it to team 0.
        const bool isOwn = (static_cast<AreaType>(i) >= AreaType::TeamB0) == (team != 0);
        allowed[i] = !enemyAreaCheck || (isOwn && open[i]);
    }
    return allowed;
}

void FillCells(std::span<const MatchMap::Area> areas, const Areas& allowed, bool levelCheck, int columns,
               std::span<std::uint8_t> cells) {
    const auto fill = [&](const MatchMap::Area& area, std::uint8_t value) {
        for (int row = std::max(area.MinRow, 0); row <= area.MaxRow; row++)
            for (int col = std::max(area.MinCol, 0); col <= std::min(area.MaxCol, columns - 1); col++)
                if (const auto i = static_cast<std::size_t>(row * columns + col); i < cells.size()) cells[i] = value;
    };
    std::ranges::fill(cells, 0);
    for (const MatchMap::Area& area : areas)
        if (allowed[static_cast<std::size_t>(area.Type)]) fill(area, 1);
    // Obstacles come second, so that they win where they overlap an allowed area.
    for (const MatchMap::Area& area : areas)
        if (levelCheck && area.Type == AreaType::Null) fill(area, 0);
}

}  // namespace Korrund::DeployRule
