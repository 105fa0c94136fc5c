/*
 * Squeezes a position and a direction into one 32-bit number and back, at the cost of precision:
 * places come in steps of 80 / 2047, about 0.04.
 */
#include "Tovrenn.Match/model/ValuePacker.h"

#include <algorithm>

#include "base/Rounding.h"

namespace Korrund {
namespace {

constexpr float Reach = 40;

// -40 gives 0 and 40 gives 2047; clamping keeps the value within its 11 bits.
std::uint32_t PackPlace(float x) {
    return static_cast<std::uint32_t>(RoundToInt((std::clamp(x, -Reach, Reach) + Reach) / 80 * 2047));
}

std::uint32_t PackDirection(float x) {
    return static_cast<std::uint32_t>(RoundToInt((std::clamp(x, -1.0f, 1.0f) + 1) * 0.5f * 31));
}

// The mask drops the higher fields, so callers only shift.
float UnpackPlace(std::uint32_t bits) {
    return static_cast<float>(bits & 2047) / 2047 * Reach * 2 - Reach;
}

float UnpackDirection(std::uint32_t bits) {
    return static_cast<float>(bits & 31) / 31 * 2 - 1;
}

}  // namespace

// From the lowest bit: x 11, y 11, dx 5, dy 5.
std::uint32_t ValuePacker::PackTransform(float x, float y, float dx, float dy) {
    return PackPlace(x) | PackPlace(y) << 11 | PackDirection(dx) << 22 | PackDirection(dy) << 27;
}

ValuePacker::Transform ValuePacker::UnpackTransform(std::uint32_t packed) {
    return {{UnpackPlace(packed), UnpackPlace(packed >> 11)},
            {UnpackDirection(packed >> 22), UnpackDirection(packed >> 27)}};
}

}  // namespace Korrund
