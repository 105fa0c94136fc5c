/*
 * Converts the message to MessagePack bytes and back, and brings the values received from another
 * device into range.
 */
#include "Tovrenn.Match/model/InputSynchronizationMessage.h"

#include <algorithm>

#include "base/MessagePack.h"

namespace Korrund {

RECORD(PlacerData)
RECORD(InputSynchronizationMessage)

std::vector<std::uint8_t> InputSynchronizationMessage::Encode() const {
    std::string bytes;
    Pack(bytes, *this);
    return {bytes.begin(), bytes.end()};
}

std::optional<InputSynchronizationMessage> InputSynchronizationMessage::Decode(std::span<const std::uint8_t> bytes,
                                                                               int columns, int rows) {
    std::optional<InputSynchronizationMessage> read;
    try {
        read = Unpacker({reinterpret_cast<const char*>(bytes.data()), bytes.size()}).Read<decltype(read)>();
    } catch (const Error&) {
        // Bytes that can't be unpacked count as no message, so the caller sees no exception.
        return {};
    }
    if (!read) return {};
    // A slot without a placer becomes -1, which means none.
    if (read->selectedSlot < 0 || read->selectedSlot >= std::ssize(read->placers)) read->selectedSlot = -1;
    for (PlacerData& placer : read->placers) {
        // Moves the cell to the nearest edge: with 18 columns, 25 becomes 17. The inner max keeps
        // the bounds in order when the field is empty.
        placer.x = std::clamp(placer.x, 0, std::max(columns - 1, 0));
        placer.y = std::clamp(placer.y, 0, std::max(rows - 1, 0));
    }
    return read;
}

}  // namespace Korrund
