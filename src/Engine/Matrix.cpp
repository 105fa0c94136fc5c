/*
 * Converts rotations between angles in degrees, axis directions and quaternions, and builds and
 * inverts placements. FromAngles() and FromAxes() give unit quaternions; Angles() and Place() rely
 * on that and don't normalise what they get.
 */
#include "Engine/Matrix.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Engine/Vectors.h"

namespace Corvane {
namespace {

constexpr float degree = std::numbers::pi_v<float> / 180;

// The product turns by b first and then by a, so the order of the arguments matters.
constexpr Rotation Multiply(Rotation a, Rotation b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
            a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

}  // namespace

// The rows of the inverse are the cross products of the axes, divided by the determinant. With a
// determinant of 0 the factor is 0, so the result is all zeros instead of infinities.
Matrix Matrix::Inverse() const {
    const Vec3 yz = Cross(y, z), zx = Cross(z, x), xy = Cross(x, y);
    const float determinant = Dot(x, yz);
    const float by = determinant == 0 ? 0 : 1 / determinant;
    Matrix inverse{Vec3{yz.x, zx.x, xy.x} * by, Vec3{yz.y, zx.y, xy.y} * by, Vec3{yz.z, zx.z, xy.z} * by, {}};
    // Needs the inverted axes from the line above. With x = (2, 0, 0) and origin (6, 0, 0), the
    // new x is (0.5, 0, 0) and the new origin (-3, 0, 0).
    inverse.origin = inverse.Direction(origin) * -1;
    return inverse;
}

Rotation Rotation::FromAngles(Vec3 degrees) {
    const auto half = [](float angle) { return std::pair(std::sin(angle * degree / 2), std::cos(angle * degree / 2)); };
    const auto [sx, cx] = half(degrees.x);
    const auto [sy, cy] = half(degrees.y);
    const auto [sz, cz] = half(degrees.z);
    return Multiply(Multiply({0, sy, 0, cy}, {sx, 0, 0, cx}), {0, 0, sz, cz});
}

Rotation Rotation::FromAxes(Vec3 x, Vec3 y, Vec3 z) {
    const auto unit = [](Vec3 v) { return v.Length() > 0 ? v * (1 / v.Length()) : v; };
    x = unit(x), y = unit(y), z = unit(z);
    const float trace = x.x + y.y + z.z;
    Rotation r;
    // Each branch gives the quaternion times four times one of its components, and the division by
    // the length removes that factor. The branches avoid building on a component near 0: a half
    // turn about z has trace -1 and ends in the last one as (0, 0, 4, 0).
    if (trace > 0)
        r = {y.z - z.y, z.x - x.z, x.y - y.x, trace + 1};
    else if (x.x > y.y && x.x > z.z)
        r = {1 + x.x - y.y - z.z, x.y + y.x, z.x + x.z, y.z - z.y};
    else if (y.y > z.z)
        r = {x.y + y.x, 1 + y.y - x.x - z.z, y.z + z.y, z.x - x.z};
    else
        r = {z.x + x.z, y.z + z.y, 1 + z.z - x.x - y.y, x.y - y.x};
    const float length = std::sqrt(r.x * r.x + r.y * r.y + r.z * r.z + r.w * r.w);
    return length > 0 ? Rotation{r.x / length, r.y / length, r.z / length, r.w / length} : Rotation();
}

Vec3 Rotation::Angles() const {
    // Rounding can push the sine slightly past 1, where asin would give NaN.
    const float sinX = std::clamp(2 * (w * x - y * z), -1.0f, 1.0f);
    // asin gives only -90 to 90 degrees, so other angles come back as an equal rotation: (120, 0,
    // 0) becomes about (60, 180, 180).
    Vec3 angles{std::asin(sinX), 0, 0};
    if (std::abs(sinX) < 0.99999f) {
        angles.y = std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y));
        angles.z = std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z));
    } else {  // gimbal lock: only the sum of the other two angles is known
        // The whole remaining turn goes to y, and z stays 0.
        angles.y = std::atan2(-2 * (x * z - w * y), 1 - 2 * (y * y + z * z));
    }
    const auto positive = [](float angle) { return angle < 0 ? angle / degree + 360 : angle / degree; };
    return {positive(angles.x), positive(angles.y), positive(angles.z)};
}

// Scales along the object's own axes, then rotates, then moves. A quarter turn about z with
// scale.x = 2 makes the x axis (0, 2, 0).
Matrix Place(Vec3 position, Rotation r, Vec3 scale) {
    return {Vec3{1 - 2 * (r.y * r.y + r.z * r.z), 2 * (r.x * r.y + r.w * r.z), 2 * (r.x * r.z - r.w * r.y)} * scale.x,
            Vec3{2 * (r.x * r.y - r.w * r.z), 1 - 2 * (r.x * r.x + r.z * r.z), 2 * (r.y * r.z + r.w * r.x)} * scale.y,
            Vec3{2 * (r.x * r.z + r.w * r.y), 2 * (r.y * r.z - r.w * r.x), 1 - 2 * (r.x * r.x + r.y * r.y)} * scale.z,
            position};
}

}  // namespace Corvane
