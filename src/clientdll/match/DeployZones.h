#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "Tovrenn.FakeMatch/WorldGrid.h"
#include "Tovrenn.Match/model/DeployRule.h"
#include "Tovrenn.Match/model/MatchMap.h"

namespace Korrund {

struct GCard;

// Where cards may be deployed: in the player's own half, behind a fallen tower of the other side, and some cards
// everywhere.
class DeployZones {
public:
    DeployZones(const MatchMap& map, const WorldGrid& grid);

    void Open(AreaType area);  // call it when the area's tower has fallen

    // The allowed areas for a card of that team, indexed by AreaType, and the allowed cells, row by row.
    void AllowedAreas(const GCard& card, std::uint32_t team, std::span<std::uint8_t> areas) const;
    void AllowedCells(const GCard& card, std::uint32_t team, std::span<std::uint8_t> cells) const;

    // The place itself, or the middle of the nearest allowed cell. Nothing when no cell is allowed.
    std::optional<Vec2> Nearest(const GCard& card, std::uint32_t team, Vec2 place) const;
    // Where a card lands that is dropped at that place. Nothing unless the place lies in or at the edge of an allowed
    // cell.
    std::optional<Vec2> Landing(const GCard& card, std::uint32_t team, Vec2 place) const;

private:
    bool HasRoom(const GCard& card, WorldGrid::Cell cell) const;

    const MatchMap& map_;
    const WorldGrid& grid_;
    DeployRule::Areas open_{};
    mutable std::vector<std::uint8_t> allowed_;  // a member, to reuse its memory
};

}  // namespace Korrund
