#pragma once

#include "base/Geometry.h"

namespace Corvane {

// An affine placement: three columns for the axes and one for the origin.
struct Matrix {
    Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;

    constexpr Vec3 Direction(Vec3 v) const { return x * v.x + y * v.y + z * v.z; }
    constexpr Vec3 Point(Vec3 p) const { return Direction(p) + origin; }
    constexpr Matrix operator*(const Matrix& o) const {
        return {Direction(o.x), Direction(o.y), Direction(o.z), Point(o.origin)};
    }
    // Directions in which the placement has shrunk to nothing become 0 in the inverse.
    Matrix Inverse() const;
    constexpr bool operator==(const Matrix&) const = default;
};

struct Rotation {
    float x = 0, y = 0, z = 0, w = 1;  // a unit quaternion

    // Degrees about z, then x, then y; on a flat screen only z matters, counter-clockwise.
    static Rotation FromAngles(Vec3 degrees);
    // The rotation that turns the axes into these directions. Their lengths don't matter.
    static Rotation FromAxes(Vec3 x, Vec3 y, Vec3 z);
    Vec3 Angles() const;  // 0 to 360
    constexpr bool operator==(const Rotation&) const = default;
};

Matrix Place(Vec3 position, Rotation rotation, Vec3 scale);

}  // namespace Corvane
