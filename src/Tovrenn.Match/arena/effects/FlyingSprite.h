#pragma once

#include "Engine/Drawing/Renderer.h"

namespace Korrund {

// How a picture that points to the right is turned to its object's z axis on the screen.
// ahead     points along the axis
// upright   stays upright, and is mirrored when the axis points to the left
// below     lies on the ground under the object, as a shadow
ENUM(FlyingPose, ahead, upright, below)

// The picture of a flying object.
class FlyingSprite : public Renderer {
public:
    FlyingSprite() { SetFacing(Facing::World); }

    SpritePtr sprite;
    FlyingPose pose = FlyingPose::ahead;
    float size = 1;
    float spin = 0;  // degrees a second
    float lift = 0;  // height above its object in world units
    float bob = 0;   // height of its hops, three a second

    void Update() { Repaint(); }
    void Paint(Painter& painter) override;
};

}  // namespace Korrund
