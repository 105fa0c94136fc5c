#pragma once

#include <cstdint>

#include "base/Geometry.h"

namespace Korrund {

// A place and a direction in 32 bits. Places from -40 to 40 and directions from -1 to 1 fit; the rest becomes the
// nearest that does.
struct ValuePacker {
    struct Transform {
        Corvane::Vec2 pos;
        Corvane::Vec2 dir;
    };

    static std::uint32_t PackTransform(float x, float y, float dx, float dy);
    static Transform UnpackTransform(std::uint32_t packed);
};

}  // namespace Korrund
