/*
 * Keeps one list of the marks that are switched on, and answers lookups from it. Marks join the
 * list in Enabled and leave it in Disabled, so a lookup sees only marks of scenery that is active
 * at that moment. The elements at the end connect values of the scene file to the fields.
 */
#include "Tovrenn.Match/arena/field/MatchSceneDesc.h"

#include <array>
#include <numbers>

#include "Engine/SceneFile/Element.h"
#include "Engine/Scenes.h"

namespace Korrund {

namespace {

std::vector<MatchSceneDesc*> activeDescs;

}  // namespace

// Works on the absolute value and restores the sign last, which makes halves round alike on both
// sides: with a step of 5, 7.5 leaves a rest of 2.5 and becomes 10, and -7.5 becomes -10. A step
// of 0 returns early because fmod by 0 gives NaN.
float MatchSceneDesc::RoundBy(float value, float step) {
    if (step == 0) return value;
    const float size = std::abs(value), rest = std::fmod(size, step);
    return std::copysign(size - rest + (rest >= step / 2 ? step : 0), value);
}

const std::vector<MatchSceneDesc*>& MatchSceneDesc::Active() {
    return activeDescs;
}

void MatchSceneDesc::Enabled() {
    activeDescs.push_back(this);
}

// The list holds plain pointers, so a mark has to leave it before it is destroyed.
void MatchSceneDesc::Disabled() {
    std::erase(activeDescs, this);
}

SimpleGrid* MatchSceneGridDesc::WorldGrid() {
    const auto* desc = Find<MatchSceneGridDesc>([](const auto&) { return true; });
    return desc ? desc->Object().Get<SimpleGrid>() : nullptr;
}

SimpleGridArea* MatchSceneAreaDesc::Area() const {
    return Object().Get<SimpleGridArea>();
}

MatchSceneSpawnDesc* MatchSceneSpawnDesc::Find(SpawnPointType type) {
    return MatchSceneDesc::Find<MatchSceneSpawnDesc>([type](const auto& one) { return one.spawnType == type; });
}

MatchSceneHandler* MatchSceneHandler::Instance() {
    return Scenes::FindComponent<MatchSceneHandler>();
}

void MatchPlacementUnit::DrawAuthoringAids() {
    // The 24 points lie 15 degrees apart in the object's own xz plane, and the last is at 345
    // degrees, so the first isn't repeated.
    std::array<Vec3, 24> circle;
    for (std::size_t i = 0; i < circle.size(); i++) {
        const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / circle.size();
        circle[i] = Object().Place().ToWorld({radius * std::cos(angle), 0, radius * std::sin(angle)});
    }
    AuthoringView::Outline(circle, color);
}

ELEMENT(MatchSceneGridDesc);
ELEMENT(MatchSceneAreaDesc).Value("areaType", &MatchSceneAreaDesc::areaType);
ELEMENT(MatchSceneEntityDesc)
    .Value("teamType", &MatchSceneEntityDesc::teamType)
    .Value("entityId", &MatchSceneEntityDesc::entityId);
ELEMENT(MatchSceneSpawnDesc).Value("spawnType", &MatchSceneSpawnDesc::spawnType);
ELEMENT(MatchSceneSpawnTeamDesc)
    .Value("teamId", &MatchSceneSpawnTeamDesc::teamId)
    .Value("teamSlot", &MatchSceneSpawnTeamDesc::teamSlot);
ELEMENT(MatchSceneTeamPoint).Value("point", &MatchSceneTeamPoint::id).Value("teamType", &MatchSceneTeamPoint::teamType);
ELEMENT(MatchSceneWaypoints);
// Each "connection" value adds a link instead of replacing one, and the link is stored only in the
// waypoint that names it.
ELEMENT(MatchSceneWaypoint)
    .Value("radius", &MatchSceneWaypoint::radius)
    .Value("connection", [](MatchSceneWaypoint& from, Ref<MatchSceneWaypoint> to) { from.connections.push_back(to); });
ELEMENT(MatchSceneHandler).Value("exportFile", &MatchSceneHandler::exportFile);
ELEMENT(MatchPlacementExporter);
ELEMENT(MatchPlacementUnit).Value("radius", &MatchPlacementUnit::radius).Value("color", &MatchPlacementUnit::color);

}  // namespace Korrund
