#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "base/Fields.h"

namespace Korrund {

// A card that a player holds over the field.
struct PlacerData {
    std::int32_t enabled = 0;  // below 1: no card is held
    std::int32_t x = 0;        // column and row of the cell
    std::int32_t y = 0;
    FIELDS(PlacerData, enabled, x, y)
};

// The card that a player holds, as his teammate sees it before it is played (MatchManager::ForwardToTeam,
// onTeamMessage).
struct InputSynchronizationMessage {
    std::int32_t selectedSlot = -1;  // of the hand; -1 for none
    std::array<PlacerData, 4> placers{};

    std::vector<std::uint8_t> Encode() const;

    // Reads a message of another device: nothing when it is invalid or names a cell outside of the field.
    static std::optional<InputSynchronizationMessage> Decode(std::span<const std::uint8_t> bytes, int columns,
                                                             int rows);

    FIELDS(InputSynchronizationMessage, selectedSlot, placers)
};

}  // namespace Korrund
