#pragma once

#include "base/Geometry.h"

// Separates two bodies that overlap.

namespace Korrund {

struct Body {
    Vec2 pos;
    Vec2 dir;  // facing
    float radius = 0;
    float weight = 0;
    float speed = 0;  // 0: cannot move
};

inline constexpr float COLLISION_BIAS = 1e-7f;  // extra distance, so that the bodies don't touch again at once

// If both bodies can move, or neither can, they give way by weight. A single moving body slides around the other.
void Collide(Body& a, Body& b);

// Where `unit` must go to leave `other` by `push` and pass it on the side that it faces. `tangent` is the direction
// around it.
Vec2 GetOrthoRejection(const Body& unit, const Body& other, float push, Vec2& tangent);

void OrthogonalRejection(Body& a, Body& b,
                         float collSize);  // pushes each body at right angles to the other's direction
// moves both around each other; each then faces its direction of movement
void RoateAAndB(Body& a, Body& b, float collSize);

Vec2 rotate_point(Vec2 pivot, float angle, Vec2 p);  // radians, counter-clockwise
bool isLeft(Vec2 a, Vec2 b, Vec2 c);                 // whether c lies left of the line from a through b

}  // namespace Korrund
