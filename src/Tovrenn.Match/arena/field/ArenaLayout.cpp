/*
 * Builds the scene objects of an arena from the game's map data. Created looks the map up by its
 * asset id and throws if there is none; otherwise Lay adds the grid, the areas measured in its
 * cells, and then the spawn points and standing entities.
 */
#include "Tovrenn.Match/arena/field/ArenaLayout.h"

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Match/arena/field/MatchSceneDesc.h"
#include "Tovrenn.StaticData/Maps.h"
#include "Tovrenn.StaticData/StaticDataIndex.h"
#include "base/Error.h"

namespace Korrund {

// The library's entities are loaded one by one, so only the arena's map is available, which its loader has requested.
std::optional<MatchMap> ArenaLayout::FindMap(const std::string& sceneAssetId) {
    // An entity that matches but whose map doesn't load is passed over, and the search goes on.
    for (const Entity* entity : CurrentIndex().inOrder)
        if (const auto* known = GetComponent<GMatchMap>(entity); known && known->sceneAssetId == sceneAssetId)
            if (std::optional<MatchMap> found = MatchMap::Load(entity->id)) return found;
    return std::nullopt;
}

void ArenaLayout::Created() {
    const std::optional<MatchMap> found = FindMap(map);
    if (!found) throw Error("the game's data has no map for the arena " + map);
    Lay(*found);
}

void ArenaLayout::Lay(const MatchMap& matchMap) {
    SceneObject& floor = Object().AddChild("WorldGrid");
    auto& grid = floor.Add<SimpleGrid>();
    grid.SetNumRows(matchMap.Grid.Rows);
    grid.SetNumCols(matchMap.Grid.Cols);
    grid.SetColWidth(matchMap.Grid.CellSize);
    grid.SetRowHeight(matchMap.Grid.CellSize);
    // The rect counts cells, so half a cell size for each gives half the field: 18 columns of size
    // 1 put the grid at x = 9. Rows and columns are set before it is read.
    const Vec2 half = grid.GetRect().Size() * (matchMap.Grid.CellSize / 2);
    floor.Place().SetLocalPosition({half.x, 0, half.y});
    // Lays the grid flat and turns it, so that from its corner at +x and +z the columns and rows
    // run back across the middle.
    floor.Place().SetLocalRotation(Rotation::FromAngles({90, 180, 0}));
    floor.Add<MatchSceneGridDesc>();

    for (const MatchMap::Area& cells : matchMap.Areas) {
        auto& area = floor.AddChild("Area").Add<SimpleGridArea>();
        // Relies on the order of AreaType: values below TeamB0 are cyan, those from there up to
        // Null red.
        area.gizmoColor = cells.Type < AreaType::TeamB0 ? Color{0, 1, 1, 1}
                          : cells.Type < AreaType::Null ? Color{1, 0, 0, 1}
                                                        : Color();
        area.SetGrid(&grid);
        area.SetMinMax(grid.GetPosition(cells.MinRow, cells.MinCol), grid.GetPosition(cells.MaxRow, cells.MaxCol));
        area.Object().Add<MatchSceneAreaDesc>().areaType = cells.Type;
    }
    // Marks hang below this object and not below the turned floor, so the map's X and Y serve
    // directly as x and z.
    const auto mark = [this](const char* name, float x, float z) -> SceneObject& {
        SceneObject& object = Object().AddChild(name);
        object.Place().SetLocalPosition({x, 0, z});
        return object;
    };
    for (const MatchMap::Spawn& spawn : matchMap.Spawns)
        mark("Spawn", spawn.X, spawn.Y).Add<MatchSceneSpawnDesc>().spawnType = spawn.Type;
    for (const MatchMap::Standing& standing : matchMap.Entities) {
        auto& desc = mark("Entity", standing.X, standing.Y).Add<MatchSceneEntityDesc>();
        // the same assignment as for its spawn points
        desc.teamType = standing.Team == 0 ? MatchSceneTeam::TeamB0 : MatchSceneTeam::TeamA0;
        desc.entityId = standing.Id;
    }
}

ELEMENT(ArenaLayout).Value("map", &ArenaLayout::map);

}  // namespace Korrund
