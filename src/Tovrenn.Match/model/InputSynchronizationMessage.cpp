#include "Tovrenn.Match/model/InputSynchronizationMessage.h"

#include <algorithm>
#include <msgpack.hpp>
#include <tuple>

namespace Korrund {
namespace {

// As it travels: arrays of the members in their order.
using WrittenPlacer = std::tuple<std::int32_t, std::int32_t, std::int32_t>;
using WrittenMessage = std::tuple<std::int32_t, std::vector<WrittenPlacer>>;

}  // namespace

std::vector<std::uint8_t> InputSynchronizationMessage::Encode() const {
    WrittenMessage message{selectedSlot, {}};
    for (const PlacerData& placer : placers) std::get<1>(message).emplace_back(placer.enabled, placer.x, placer.y);
    msgpack::sbuffer buffer;
    msgpack::pack(buffer, message);
    return {buffer.data(), buffer.data() + buffer.size()};
}

std::optional<InputSynchronizationMessage> InputSynchronizationMessage::Decode(std::span<const std::uint8_t> bytes,
                                                                               int columns, int rows) {
    // A few bytes may claim to hold billions of elements, and room would be made for them.
    const msgpack::unpack_limit limit(64, 0, 64, 64, 0, 4);
    WrittenMessage message{-1, {}};
    try {
        msgpack::unpack(reinterpret_cast<const char*>(bytes.data()), bytes.size(), nullptr, nullptr, limit)
            ->convert(message);
    } catch (const std::exception&) {
        return {};
    }
    const auto& [slot, written] = message;
    InputSynchronizationMessage read;
    const int slots = static_cast<int>(read.placers.size());
    if (slot >= 0 && slot < slots) read.selectedSlot = slot;
    for (std::size_t i = 0; i < std::min(written.size(), read.placers.size()); i++) {
        const auto [enabled, x, y] = written[i];
        read.placers[i] = {enabled, std::clamp(x, 0, std::max(columns - 1, 0)),
                           std::clamp(y, 0, std::max(rows - 1, 0))};
    }
    return read;
}

}  // namespace Korrund
