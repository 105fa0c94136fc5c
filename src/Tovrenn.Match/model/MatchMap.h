#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Fields.h"

namespace Korrund {

ENUM(AreaType, TeamA0, TeamA1, TeamA2, TeamB0, TeamB1, TeamB2, Null)  // no card may be deployed in Null
ENUM(SpawnPointType, TeamA0, TeamA1, TeamA2, TeamB0, TeamB1, TeamB2, SupportStartA0, SupportEndA0, SupportStartB0,
     SupportEndB0)

// Where a player's hero starts: in the middle, or beside it when he has a partner. `slot` is his number in his team.
constexpr SpawnPointType HomeOfHero(bool isTeamB, std::size_t slot, bool hasPartner) {
    const auto middle = static_cast<std::size_t>(isTeamB ? SpawnPointType::TeamB0 : SpawnPointType::TeamA0);
    return static_cast<SpawnPointType>(middle + (hasPartner ? 1 + slot : 0));
}

// A map file (content/data/maps). Places are match units; cells count from the first player's side.
struct MatchMap {
    struct GridSize {
        int Rows = 0;
        int Cols = 0;
        float CellSize = 1;
        FIELDS(GridSize, Rows, Cols, CellSize)
    };
    struct Area {  // ends included
        AreaType Type = AreaType::Null;
        int MinRow = 0;
        int MaxRow = 0;
        int MinCol = 0;
        int MaxCol = 0;
        FIELDS(Area, Type, MinRow, MaxRow, MinCol, MaxCol)
    };
    struct Spawn {
        SpawnPointType Type{};
        float X = 0;
        float Y = 0;
        FIELDS(Spawn, Type, X, Y)
    };
    struct Standing {
        EntityId Id = 0;
        std::uint32_t Team = 0;
        float X = 0;
        float Y = 0;
        AreaType Opens = AreaType::Null;  // area that its fall opens to the other team
        FIELDS(Standing, Id, Team, X, Y, Opens)
    };

    std::string Name;
    GridSize Grid;
    std::vector<Area> Areas;
    std::vector<Spawn> Spawns;
    std::vector<Standing> Entities;

    // Reads the file that a GMatchMap names; nothing when there is no such map.
    static std::optional<MatchMap> Load(EntityId mapId);

    FIELDS(MatchMap, Name, Grid, Areas, Spawns, Entities)
};

}  // namespace Korrund
