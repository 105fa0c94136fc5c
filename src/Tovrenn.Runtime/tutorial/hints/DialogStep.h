#pragma once

#include <string>
#include <vector>

#include "base/Enum.h"
#include "base/Geometry.h"

namespace Korrund {

// The box that speaks. In a match the player's hero has the left one and his opponent the right one.
ENUM(EFTUEDialogType, Lobby, Left, Right)

// What one speaker says in a row.
struct DialogStep {
    std::vector<std::string> sentences;  // ids of the table "gui"
    std::string character{};             // asset id of the portrait; empty for none
    EFTUEDialogType dialogType = EFTUEDialogType::Lobby;
    bool setPosition = false;
    Corvane::Vec2 screenPos{};  // pixels; only the lobby's box moves
};

}  // namespace Korrund
