#pragma once

#include <span>

#include "base/Geometry.h"

namespace Korrund {

class MatchEntityScene;

// The area that a figure covers on the screen, in cells. A cell of the ground is 1 wide and `groundSquash` high; y is
// up.
struct CrowdBody {
    MatchEntityScene* view = nullptr;
    Vec2 foot;         // its position in the match
    Vec2 aside;        // shift from there to where it is drawn
    Vec2 half;         // half of its width and height
    float lift = 0;    // height of its lower edge above the ground
    float weight = 1;  // of two figures, the heavier one is shifted less; 0: it is never shifted
    bool hidesSomeone = false;

    Vec2 Middle() const { return foot + aside + Vec2{0, lift + half.y}; }
    bool IsFixed() const { return weight == 0; }
};

// Shifts overlapping figures apart, so that about half of each is visible. This has no effect on the match. Call it
// once a tick: each call shifts a figure only a little.
void SpreadCrowd(std::span<CrowdBody> bodies, float seconds);

}  // namespace Korrund
