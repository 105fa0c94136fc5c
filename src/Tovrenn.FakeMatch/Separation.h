#pragma once

#include "base/Geometry.h"

// How two bodies that overlap come apart.

namespace Korrund {

struct Body {
    Corvane::Vec2 pos;
    Corvane::Vec2 dir;  // facing
    float radius = 0;
    float weight = 0;
    float speed = 0;  // 0: cannot move
};

inline constexpr float COLLISION_BIAS = 1e-7f;  // further than needed, so that they don't touch again

// Two that can move, or two that cannot, give way by weight; a single one that can slides around the other.
void Collide(Body& a, Body& b);

// Where `unit` goes, from where it is, to get out of `other` by `push` and round it on the side that it faces.
// `tangent` is the way round.
Corvane::Vec2 GetOrthoRejection(const Body& unit, const Body& other, float push, Corvane::Vec2& tangent);

void OrthogonalRejection(Body& a, Body& b, float collSize);  // each sideways to how the other faces
void RoateAAndB(Body& a, Body& b, float collSize);           // each round the other; both turn the way they go

Corvane::Vec2 rotate_point(Corvane::Vec2 pivot, float angle, Corvane::Vec2 p);  // radians, counter-clockwise
bool isLeft(Corvane::Vec2 a, Corvane::Vec2 b, Corvane::Vec2 c);                 // c, of the line from a through b

}  // namespace Korrund
