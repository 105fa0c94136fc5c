/*
 * Decides where a card may be deployed, from the areas opened so far, the card's own rules and the
 * free cells of the grid. DeployRule turns the open areas into allowed areas and cells, and
 * HasRoom then removes cells that lack space. Nearest searches the remaining cells, and Landing
 * accepts its answer only close to the wanted place. Map and grid are held by reference, so they
 * must outlive the object.
 */
#include "clientdll/match/DeployZones.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
DeployZones::DeployZones(const MatchMap& map, const WorldGrid& grid) : map_(map), grid_(grid) {
    Open(AreaType::TeamA0);
    Open(AreaType::TeamB0);
}

void DeployZones::Open(AreaType area) {
    // An area outside the array makes at() throw instead of writing past its end.
    open_.at(static_cast<std::size_t>(area)) = 1;
}

void DeployZones::AllowedAreas(const GCard& card, std::uint32_t team, std::span<std::uint8_t> areas) const {
    const DeployRule::Areas allowed = DeployRule::AllowedAreas(card.enemyAreaCheck, team, open_);
    // Entries beyond the known areas become 0, and a shorter span simply receives fewer of them.
    for (std::size_t i = 0; i < areas.size(); i++) areas[i] = i < allowed.size() && allowed[i];
}

void DeployZones::AllowedCells(const GCard& card, std::uint32_t team, std::span<std::uint8_t> cells) const {
    DeployRule::FillCells(map_.Areas, DeployRule::AllowedAreas(card.enemyAreaCheck, team, open_), card.lvlVolCheck,
                          grid_.NumCols(), cells);
    if (!card.gridCheck) return;
    for (std::size_t i = 0; i < cells.size(); i++) {
        const int index = static_cast<int>(i);
        // Cells run row by row: with 18 columns, index 40 is row 2, column 4. HasRoom is asked
        // only about cells that the area rules allow.
        cells[i] = cells[i] && HasRoom(card, {index / grid_.NumCols(), index % grid_.NumCols()});
    }
}

// Cards can't be deployed on a building, and a building needs room for its whole footprint.
bool DeployZones::HasRoom(const GCard& card, WorldGrid::Cell cell) const {
    const auto* building = StaticDataManager::GetEntityComponent<GMatchStatic>(card.matchObj);
    // The footprint starts `half` cells before the given cell. A spawnBlockVol of 1.5 gives half 1
    // and side 3, so row 10 covers rows 9 to 11; a value of 1 gives side 2 and rows 9 to 10.
    const int half = building ? static_cast<int>(building->spawnBlockVol) : 0;
    const int side = building ? std::max(1, static_cast<int>(std::ceil(2 * building->spawnBlockVol))) : 1;
    const int row = cell.row - half;
    const int col = cell.col - half;
    return row >= 0 && col >= 0 && row + side <= grid_.NumRows() && col + side <= grid_.NumCols() &&
           grid_.IsFree(row, col, side, side);
}

std::optional<Vec2> DeployZones::Nearest(const GCard& card, std::uint32_t team, Vec2 place) const {
    // The buffer is shared by all calls on this object, so calls from several threads would
    // disturb each other despite the const.
    allowed_.resize(static_cast<std::size_t>(grid_.NumRows() * grid_.NumCols()));
    AllowedCells(card, team, allowed_);
    const WorldGrid::Cell wanted = grid_.GetGridPos(place);
    const Vec2 away = grid_.GetPosition(wanted) - place;
    const Vec2 size = grid_.CellSize();
    const bool isInside = std::abs(away.x) <= size.x && std::abs(away.y) <= size.y;
    if (isInside && allowed_[static_cast<std::size_t>(wanted.row * grid_.NumCols() + wanted.col)]) return place;

    std::optional<Vec2> nearest;
    float least = std::numeric_limits<float>::max();
    for (std::size_t i = 0; i < allowed_.size(); i++) {
        if (!allowed_[i]) continue;
        const int index = static_cast<int>(i);
        const Vec2 cell = grid_.GetPosition({index / grid_.NumCols(), index % grid_.NumCols()});
        const float distance = (cell - place).Length();
        // Of equally near cells the first one stays, that is the one with the lowest index.
        if (distance >= least) continue;
        least = distance;
        nearest = cell;
    }
    return nearest;
}

std::optional<Vec2> DeployZones::Landing(const GCard& card, std::uint32_t team, Vec2 place) const {
    // NaN makes comparisons false, so it would slip past the distance test below.
    if (!std::isfinite(place.x) || !std::isfinite(place.y)) return {};
    const std::optional<Vec2> nearest = Nearest(card, team, place);
    // The edge of a cell is half a width from its middle, so 0.75 allows a quarter of a width
    // beyond it.
    if (!nearest || (*nearest - place).Length() > 0.75f * grid_.CellSize().x) return {};
    return card.snapGridCenter ? grid_.GetPosition(grid_.GetGridPos(*nearest)) : *nearest;
}

}  // namespace Korrund
