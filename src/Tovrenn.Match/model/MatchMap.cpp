/*
 * Loads a map in two steps: the map's static data names a JSON file, and its text is parsed into a
 * MatchMap; a missing component or file gives an empty optional.
 */
#include "Tovrenn.Match/model/MatchMap.h"

#include "Tovrenn.StaticData/Maps.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"

namespace Korrund {

RECORD(MatchMap::GridSize)
RECORD(MatchMap::Area)
RECORD(MatchMap::Spawn)
RECORD(MatchMap::Standing)
RECORD(MatchMap)

std::optional<MatchMap> MatchMap::Load(EntityId mapId) {
    const auto* map = StaticDataManager::GetEntityComponent<GMatchMap>(mapId);
    if (!map) return {};
    const std::optional<std::string> text = StaticDataManager::LoadJsonFileFromDll(map->jsonFile);
    if (!text) return {};
    return FromJson<MatchMap>(*text);
}

}  // namespace Korrund
