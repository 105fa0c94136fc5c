#pragma once

#include <cstdint>

#include "base/Geometry.h"

namespace Korrund {

// Packs a position and a direction into 32 bits. Positions are clamped to -40 … 40 and directions to -1 … 1.
struct ValuePacker {
    struct Transform {
        Vec2 pos;
        Vec2 dir;
    };

    static std::uint32_t PackTransform(float x, float y, float dx, float dy);
    static Transform UnpackTransform(std::uint32_t packed);
};

}  // namespace Korrund
