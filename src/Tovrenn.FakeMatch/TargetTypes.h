/*
 * Keeps a set of target types as a mask with one bit for each enum value, so the values must lie
 * between 0 and 31.
 */
#pragma once

#include <cstdint>

#include "Tovrenn.StaticData/Enums.h"

namespace Korrund {

// A set of target types.
class TargetTypes {
public:
    TargetTypes() = default;
    template <class Types>
    explicit TargetTypes(const Types& types) {
        for (const TargetType type : types) Add(type);
    }
    static TargetTypes Any() {
        TargetTypes any;
        // Also sets bits that belong to no type, so Contains is true for whatever is asked.
        any.bits_ = ~0u;
        return any;
    }

    void Add(TargetType type) { bits_ |= 1u << static_cast<int>(type); }
    bool Contains(TargetType type) const { return bits_ >> static_cast<int>(type) & 1; }

private:
    std::uint32_t bits_ = 0;
};

}  // namespace Korrund
