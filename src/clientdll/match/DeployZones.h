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

// Where cards may come onto the field: in one's own half, behind a fallen tower of the other side, and for some cards
// everywhere.
class DeployZones {
public:
    DeployZones(const MatchMap& map, const WorldGrid& grid);

    void Open(AreaType area);  // its guard has fallen

    // For a card of that team: which kinds of area it may go to, by AreaType, and which cells, row by row.
    void AllowedAreas(const GCard& card, std::uint32_t team, std::span<std::uint8_t> areas) const;
    void AllowedCells(const GCard& card, std::uint32_t team, std::span<std::uint8_t> cells) const;

    // The place itself, or the middle of the nearest cell where the card may go. None when there is nowhere.
    std::optional<Corvane::Vec2> Nearest(const GCard& card, std::uint32_t team, Corvane::Vec2 place) const;
    // Where a card that is dropped there comes down. None unless the place lies in or on the edge of an allowed cell.
    std::optional<Corvane::Vec2> Landing(const GCard& card, std::uint32_t team, Corvane::Vec2 place) const;

private:
    bool HasRoom(const GCard& card, WorldGrid::Cell cell) const;

    const MatchMap& map_;
    const WorldGrid& grid_;
    DeployRule::Areas open_{};
    mutable std::vector<std::uint8_t> allowed_;  // kept for its memory
};

}  // namespace Korrund
