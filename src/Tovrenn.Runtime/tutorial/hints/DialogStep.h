#pragma once

#include <string>
#include <vector>

#include "base/Enum.h"
#include "base/Geometry.h"

namespace Korrund {

// The position of the speech box. In a match the left box belongs to the player's hero, the right one to his opponent.
ENUM(EFTUEDialogType, Lobby, Left, Right)

// Consecutive sentences of one speaker.
struct DialogStep {
    std::vector<std::string> sentences;  // ids in the table "gui"
    std::string character{};             // asset id of the portrait; empty for none
    EFTUEDialogType dialogType = EFTUEDialogType::Lobby;
    bool setPosition = false;
    Vec2 screenPos{};  // in pixels; only used by the lobby's box
};

}  // namespace Korrund
