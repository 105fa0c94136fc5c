#pragma once

#include <string>
#include <vector>

#include "Corvane.Runtime/foundation/debugging/AuthoringView.h"
#include "Corvane.Runtime/rendering/grid/SimpleGridArea.h"
#include "Tovrenn.Match/model/MatchMap.h"

// Components that mark places in an arena's scene, for code that needs them.
namespace Korrund {

ENUM(MatchSceneTeam, TeamA0, TeamB0)
ENUM(MatchSceneTeamId, TeamA, TeamB)
ENUM(MatchSceneTeamSlot, PlayerA, PlayerB)

class MatchSceneDesc : public Component {
public:
    static float RoundBy(float value, float step);  // rounds to a multiple of `step`, halves away from zero

    // The first active mark of that class that fits; null when there is none. Searches a list, not the scenes.
    template <class Desc, class Fits>
    static Desc* Find(const Fits& fits) {
        for (MatchSceneDesc* one : Active())
            if (auto* desc = dynamic_cast<Desc*>(one); desc && fits(*desc)) return desc;
        return nullptr;
    }
    static const std::vector<MatchSceneDesc*>& Active();  // in order of activation

    void Enabled();
    void Disabled();
};

// Marks the grid on its object as the arena's.
class MatchSceneGridDesc : public MatchSceneDesc {
public:
    static SimpleGrid* WorldGrid();  // null without an arena
};

// The owner of the area on its object.
class MatchSceneAreaDesc : public MatchSceneDesc {
public:
    AreaType areaType = AreaType::Null;

    SimpleGridArea* Area() const;
};

class MatchSceneEntityDesc : public MatchSceneDesc {
public:
    MatchSceneTeam teamType{};
    EntityId entityId = 0;
};

class MatchSceneSpawnDesc : public MatchSceneDesc {
public:
    SpawnPointType spawnType{};

    static MatchSceneSpawnDesc* Find(SpawnPointType type);
};

// The start of one player in a team of two.
class MatchSceneSpawnTeamDesc : public MatchSceneDesc {
public:
    MatchSceneTeamId teamId{};
    MatchSceneTeamSlot teamSlot{};
};

class MatchSceneTeamPoint : public MatchSceneDesc {
public:
    std::string id;
    MatchSceneTeam teamType{};
};

class MatchSceneWaypoints : public MatchSceneDesc {};  // its children are the waypoints

class MatchSceneWaypoint : public Component {
public:
    float radius = 0;
    std::vector<Ref<MatchSceneWaypoint>> connections;
};

// --- for the tools of designers

struct SceneHeader {
    std::vector<Ref<MatchSceneDesc>> descs;
};

class MatchSceneHandler : public Component {
public:
    std::string exportFile;

    static MatchSceneHandler* Instance();  // null when no open scene has one
};

class MatchPlacementExporter : public Component {
public:
    struct PlacementData {
        std::vector<Vec2> positions;
        int size = 0;
    };
    struct ExportData {
        std::vector<PlacementData> datas, reversed;
    };
};

// A circle in the authoring view that shows the space of one unit in a formation.
class MatchPlacementUnit : public Component, public IAuthored {
public:
    float radius = 0.5f;
    Color color;

    void DrawAuthoringAids() override;
};

}  // namespace Korrund
