#pragma once

#include <string>
#include <vector>

#include "base/Fields.h"

namespace Corvane {

struct MappedAction {
    std::string label;
    int uniqueId = 0;
    std::string mouseAction{};  // empty for a key of the keyboard
    int keyCode = 0;            // key code of the phone's system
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

// The service that shows a game's controls to players on a PC. On this machine it writes them to input-map.json in the
// data folder.
struct InputMapping {
    static void Publish(const InputMap& map);
};

}  // namespace Corvane
