/*
 * Small value types for positions, colours and rectangles, passed around by copy. Their operators
 * return new values; only += and -= of Vec2 change the object. Rect measures upwards from its
 * lower left corner, and its tests share one convention: the left and lower edges belong to it,
 * the right and upper ones don't.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "base/Namespaces.h"

namespace Corvane {

struct Vec2 {
    float x = 0, y = 0;
    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    // Multiplies part by part, as for scaling each axis on its own; it is not the dot product.
    constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    // Compares the floats exactly, without a tolerance.
    constexpr bool operator==(const Vec2&) const = default;
    float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;
    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr bool operator==(const Vec3&) const = default;
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

// Straight (not premultiplied) colour, each part 0 to 1.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    constexpr bool operator==(const Color&) const = default;
    // Alpha is multiplied as well. The default colour, with 1 everywhere, leaves the other one
    // unchanged.
    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    static constexpr Color FromHex(std::uint32_t rgba) {  // 0xrrggbbaa
        // The shift binds tighter than the mask. For 0xff8000ff, part(16) gets 0xff80, keeps 0x80
        // and returns 128 / 255, about 0.5.
        const auto part = [rgba](int shift) { return static_cast<float>(rgba >> shift & 255) / 255; };
        return {part(24), part(16), part(8), part(0)};
    }
};

// x, y is the lower left corner.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr Vec2 Size() const { return {width, height}; }
    // With x 0 and width 10, 0 is inside and 10 is not, so a point on the border of two adjoining
    // rectangles belongs to just one.
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
    constexpr bool Overlaps(const Rect& o) const {
        return x < o.Right() && o.x < Right() && y < o.Top() && o.y < Top();
    }
    constexpr Rect Moved(Vec2 by) const { return {x + by.x, y + by.y, width, height}; }
    // The intersection. Its width or height is negative when the rectangles are apart, and 0 when they touch.
    constexpr Rect IntersectWith(const Rect& o) const {
        // For spans 0 to 10 and 6 to 16, left is 6 and the width 10 - 6 = 4. If the second starts
        // at 12, the width is 10 - 12 = -2.
        const float left = x > o.x ? x : o.x, foot = y > o.y ? y : o.y;
        return {left, foot, (Right() < o.Right() ? Right() : o.Right()) - left,
                (Top() < o.Top() ? Top() : o.Top()) - foot};
    }
    constexpr bool operator==(const Rect&) const = default;
};

}  // namespace Corvane
