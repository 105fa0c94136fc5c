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
    std::int32_t enabled = 0;  // below 1: he holds none
    std::int32_t x = 0;        // column and row of the cell
    std::int32_t y = 0;
    FIELDS(PlacerData, enabled, x, y)
};

// What a player shows his teammate (MatchManager::ForwardToTeam, onTeamMessage) before he plays a card.
struct InputSynchronizationMessage {
    std::int32_t selectedSlot = -1;  // of the hand; -1 for none
    std::array<PlacerData, 4> placers{};

    std::vector<std::uint8_t> Encode() const;

    // Somebody else's device wrote it: nothing where it makes no sense, and no cell outside of the field.
    static std::optional<InputSynchronizationMessage> Decode(std::span<const std::uint8_t> bytes, int columns,
                                                             int rows);

    FIELDS(InputSynchronizationMessage, selectedSlot, placers)
};

}  // namespace Korrund
