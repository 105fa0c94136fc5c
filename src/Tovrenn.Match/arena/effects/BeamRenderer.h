#pragma once

#include <vector>

#include "Engine/Drawing/Renderer.h"

namespace Korrund {

// A line from its object to another one, in three strokes: ink, its colour, a bright core.
class BeamRenderer : public Corvane::Renderer {
public:
    BeamRenderer() { SetFacing(Corvane::Facing::World); }

    Corvane::Ref<Corvane::SceneObject> to;
    Corvane::SpritePtr dot;  // white: makes the corners round
    Corvane::Color body{0.6f, 0.6f, 0.6f, 1}, core{1, 0.99f, 0.91f, 1};
    float width = 1, hotWidth = 1;  // times the usual one, when it begins and at its hottest
    float heat = 0;                 // 0 to 1
    float zigzag = 0;               // world units to either side
    float step = 0.47f;             // and from one corner to the next
    float flow = 0;                 // waves a second that run along it. 0: it is drawn anew by chance, as a spark is

    void Enabled() { nextChange_ = 0; }
    void Update() { Repaint(); }
    void Paint(Corvane::Painter& painter) override;

private:
    void FindCorners();
    void Stroke(Corvane::Painter& painter, float strokeWidth, Corvane::Color color) const;

    std::vector<Corvane::Vec3> corners_;
    double nextChange_ = 0;
    unsigned seed_ = 0;
};

}  // namespace Korrund
