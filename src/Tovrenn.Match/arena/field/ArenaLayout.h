#pragma once

#include <optional>
#include <string>

#include "Engine/Component.h"

namespace Korrund {

struct MatchMap;

// Creates an arena's grid, areas, spawn points and tower places below its object, from the map that the rules use. The
// middle of the field is the origin; row 0 is at +z and column 0 at +x, nearest and left for the local side.
class ArenaLayout : public Component {
public:
    std::string map;  // the sceneAssetId of a map of the game's data

    static std::optional<MatchMap> FindMap(const std::string& sceneAssetId);
    void Lay(const MatchMap& matchMap);
    void Created();
};

}  // namespace Korrund
