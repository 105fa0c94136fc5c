#pragma once

#include <span>

#include "base/Geometry.h"

namespace Korrund {

class MatchEntityScene;

// What a figure takes up on the screen, in cells: on the ground one is 1 wide and `groundSquash` high. y is up.
struct CrowdBody {
    MatchEntityScene* view = nullptr;
    Vec2 foot;         // where the rules have it
    Vec2 aside;        // how far from there it is drawn
    Vec2 half;         // of its width and height
    float lift = 0;    // from the ground to its lower edge
    float weight = 1;  // who is heavier gives less way; 0: it never moves
    bool hidesSomeone = false;

    Vec2 Middle() const { return foot + aside + Vec2{0, lift + half.y}; }
    bool IsFixed() const { return weight == 0; }
};

// Figures that stand in each other are drawn a little apart, so that about half of each is seen. The rules know nothing
// of it. Call it once a tick: nobody moves far at once.
void SpreadCrowd(std::span<CrowdBody> bodies, float seconds);

}  // namespace Korrund
