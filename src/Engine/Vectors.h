#pragma once

#include "Engine/Matrix.h"

namespace Corvane {

constexpr float Dot(Vec3 a, Vec3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

constexpr Vec3 Cross(Vec3 a, Vec3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

// Scaled to length 1; zeros for a vector that is too short to have a direction.
inline Vec3 Normalized(Vec3 v) {
    const float length = v.Length();
    return length > 1e-5f ? v * (1 / length) : Vec3();
}

// First `a`, then `b` about the axes as `a` has turned them.
constexpr Rotation operator*(Rotation a, Rotation b) {
    const Vec3 u{a.x, a.y, a.z}, v{b.x, b.y, b.z}, axis = v * a.w + u * b.w + Cross(u, v);
    return {axis.x, axis.y, axis.z, a.w * b.w - Dot(u, v)};
}

constexpr Rotation Inverse(Rotation turn) {
    return {-turn.x, -turn.y, -turn.z, turn.w};
}

// The turn that brings the z axis into `forward`, with the y axis as near to `up` as it can be.
inline Rotation LookRotation(Vec3 forward, Vec3 up = {0, 1, 0}) {
    forward = Normalized(forward);
    if (forward == Vec3()) return {};
    Vec3 right = Normalized(Cross(up, forward));
    if (right == Vec3())
        right = Normalized(Cross(std::abs(forward.z) < 0.9f ? Vec3{0, 0, -1} : Vec3{0, 1, 0}, forward));
    return Rotation::FromAxes(right, Cross(forward, right), forward);
}

}  // namespace Corvane
