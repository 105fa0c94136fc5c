/*
 * Moves two overlapping circles apart by changing the bodies in place. Collide decides who gives
 * way: two bodies in the same state of motion share the push by weight, while a single moving one
 * is led around the other by GetOrthoRejection. That method returns an offset and leaves the
 * bodies alone; RoateAAndB applies it to both and also turns them. Where both bodies move in turn,
 * the second step sees the first body at its new place.
 */
#include "Tovrenn.FakeMatch/Separation.h"

#include <algorithm>
#include <cmath>

namespace Korrund {
namespace {

constexpr float SamePoint = 1e-10f;  // squared distance below which two points count as equal
constexpr float ShortestLength = 1e-5f;

float Dot(Vec2 a, Vec2 b) {
    return a.x * b.x + a.y * b.y;
}

float Cross(Vec2 a, Vec2 b) {
    return a.x * b.y - a.y * b.x;
}

// Too short a vector gives zero instead of a division by almost nothing, so callers must handle
// points that coincide.
Vec2 Normalized(Vec2 v) {
    const float length = v.Length();
    return length > ShortestLength ? v / length : Vec2{};
}

// In radians, but computed by way of degrees, like all angles of the match, so that rounding agrees.
float AngleBetween(Vec2 a, Vec2 b) {
    const float lengths = std::sqrt(Dot(a, a) * Dot(b, b));
    if (lengths < 1e-15f) return 0;
    // Rounding can bring the quotient slightly beyond 1, for which acos would return NaN.
    const float cosine = std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f);
    const float degrees = static_cast<float>(std::acos(static_cast<double>(cosine))) * 57.29578f;
    return degrees * 0.017453292f;
}

float Cos(float angle) {
    return static_cast<float>(std::cos(static_cast<double>(angle)));
}

float Sin(float angle) {
    return static_cast<float>(std::sin(static_cast<double>(angle)));
}

// The body's share of the push: the other's part of the total weight.
float ShareOf(const Body& body, const Body& other) {
    // With weights 1 and 3, the light body takes 3/4 of the push and the heavy one 1/4.
    const float sum = body.weight + other.weight;
    return sum > 0 ? other.weight / sum : 0;
}

// The direction at right angles to the body's facing, on the side where the other body lies.
Vec2 SidewaysTo(const Body& body, const Body& other) {
    const bool left = isLeft(body.pos, body.pos + body.dir, other.pos);
    return left ? Vec2{-body.dir.y, body.dir.x} : Vec2{body.dir.y, -body.dir.x};
}

}  // namespace

Vec2 rotate_point(Vec2 pivot, float angle, Vec2 p) {
    const float cosine = Cos(angle), sine = Sin(angle);
    const Vec2 arm = p - pivot;
    return {pivot.x + cosine * arm.x - sine * arm.y, pivot.y + sine * arm.x + cosine * arm.y};
}

bool isLeft(Vec2 a, Vec2 b, Vec2 c) {
    return Cross(b - a, c - a) > 0;
}

void Collide(Body& a, Body& b) {
    // A body without radius or weight neither pushes nor is pushed.
    if (a.radius == 0 || b.radius == 0 || a.weight == 0 || b.weight == 0) return;
    const float reach = a.radius + b.radius;
    const Vec2 apart = a.pos - b.pos;
    // A cheap test that spares the square root for most distant pairs.
    if (std::abs(apart.x) > reach || std::abs(apart.y) > reach) return;
    const float distance = apart.Length();
    if (reach - distance <= 0) return;
    const float push = reach - distance + COLLISION_BIAS;

    Vec2 tangent;
    // The standing body keeps its place whatever the weights, and the moving one takes the whole
    // push.
    if (a.speed == 0 && b.speed > 0) {
        b.pos += GetOrthoRejection(b, a, push, tangent);
        return;
    }
    if (a.speed > 0 && b.speed == 0) {
        a.pos += GetOrthoRejection(a, b, push, tangent);
        return;
    }

    Vec2 way = Normalized(apart);
    const Vec2 off = way - b.dir;
    if (Dot(off, off) < SamePoint) way = {way.y, way.x};  // otherwise b would be pushed straight back
    // With both centres in one point there is no direction between them, so a goes back against
    // its facing and b goes the opposite way.
    if (Dot(apart, apart) < SamePoint) way = -a.dir;
    // With a reach of 2, a distance of 1.5 and weights 1 and 3, a moves by about 0.375 and b by
    // about 0.125.
    const float shareA = ShareOf(a, b), shareB = ShareOf(b, a);
    a.pos += way * push * shareA;
    b.pos -= way * push * shareB;
}

Vec2 GetOrthoRejection(const Body& unit, const Body& other, float push, Vec2& tangent) {
    const Vec2 apart = unit.pos - other.pos;
    if (Dot(apart, apart) < SamePoint) return tangent = other.dir;

    // Zero when the unit heads straight for the other body.
    const float angle = AngleBetween(unit.dir, -apart);
    // The way around is longest, a full push, when heading straight on, and shrinks to nothing at
    // 45 degrees. The sign is then set to the side that the unit faces; positive is
    // counter-clockwise.
    float arc = (Cos(angle) - Sin(angle)) * push;
    const float signedAngle = Cross(apart, unit.dir) < 0 ? -angle : angle;
    if (arc * signedAngle < 0) arc = -arc;

    const Vec2 out = unit.pos + Normalized(apart) * push;
    // First straight out by the push, then around the other's centre. Dividing the arc by the sum
    // of the radii turns its length into an angle.
    const Vec2 round = rotate_point(other.pos, arc / (other.radius + unit.radius), out);
    tangent = Normalized(round - out);
    return round - unit.pos;
}

void OrthogonalRejection(Body& a, Body& b, float collSize) {
    // Here b gives way to its own side of a's line of facing; a then does the same, judged from
    // b's new position.
    b.pos += SidewaysTo(a, b) * (ShareOf(b, a) * collSize);
    a.pos += SidewaysTo(b, a) * (ShareOf(a, b) * collSize);
}

void RoateAAndB(Body& a, Body& b, float collSize) {
    Vec2 tangent;
    a.pos += GetOrthoRejection(a, b, ShareOf(a, b) * collSize, tangent);
    a.dir = tangent;
    b.pos += GetOrthoRejection(b, a, ShareOf(b, a) * collSize, tangent);
    b.dir = tangent;
}

}  // namespace Korrund
