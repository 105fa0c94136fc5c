#pragma once

#include "Engine/Drawing/Renderer.h"

namespace Korrund {

// How a picture that is drawn pointing to the right follows its object's z axis on the screen.
//   ahead     it points along it
//   upright   it stays upright, and is mirrored when that leads to the left
//   below     it lies on the ground under the object: a shadow
ENUM(FlyingPose, ahead, upright, below)

// The picture of something on its way.
class FlyingSprite : public Corvane::Renderer {
public:
    FlyingSprite() { SetFacing(Corvane::Facing::World); }

    Corvane::SpritePtr sprite;
    FlyingPose pose = FlyingPose::ahead;
    float size = 1;
    float spin = 0;  // degrees a second
    float lift = 0;  // world units above its object
    float bob = 0;   // and by which it hops, three times a second

    void Update() { Repaint(); }
    void Paint(Corvane::Painter& painter) override;
};

}  // namespace Korrund
