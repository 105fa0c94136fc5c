#pragma once

#include <string>
#include <vector>

#include "base/Fields.h"

namespace Corvane {

struct MappedAction {
    std::string label;
    int uniqueId = 0;
    std::string mouseAction{};  // empty for a key
    int keyCode = 0;            // as phones number them
    FIELDS(MappedAction, label, uniqueId, mouseAction, keyCode)
};
struct MappedGroup {
    std::string label;
    std::vector<MappedAction> actions;
    FIELDS(MappedGroup, label, actions)
};
struct InputMap {
    std::vector<MappedGroup> groups;
    bool allowMouseSensitivityAdjustment = false, invertMouseMovement = false;
    FIELDS(InputMap, groups, allowMouseSensitivityAdjustment, invertMouseMovement)
};

// The service that lists a game's controls for players on a PC. Here it keeps them in input-map.json, in the data
// folder.
struct InputMapping {
    static void Publish(const InputMap& map);
};

}  // namespace Corvane
