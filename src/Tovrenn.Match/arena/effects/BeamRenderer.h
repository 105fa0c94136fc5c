#pragma once

#include <vector>

#include "Engine/Drawing/Renderer.h"

namespace Korrund {

// A beam from its object to another one, in three strokes: an outline, its colour, a bright core.
class BeamRenderer : public Renderer {
public:
    BeamRenderer() { SetFacing(Facing::World); }

    Ref<SceneObject> to;
    SpritePtr dot;  // a white dot, for round corners
    Color body{0.6f, 0.6f, 0.6f, 1}, core{1, 0.99f, 0.91f, 1};
    float width = 1, hotWidth = 1;  // factors of the usual width, for a cold and a hot beam
    float heat = 0;                 // 0 (cold) to 1 (hot)
    float zigzag = 0;               // amplitude of a zigzag, in world units
    float step = 0.47f;             // distance between its corners
    float flow = 0;  // waves a second that move along the beam; 0: random corners in each frame, as for a spark

    void Enabled() { nextChange_ = 0; }
    void Update() { Repaint(); }
    void Paint(Painter& painter) override;

private:
    void FindCorners();
    void Stroke(Painter& painter, float strokeWidth, Color color) const;

    std::vector<Vec3> corners_;
    double nextChange_ = 0;
    unsigned seed_ = 0;
};

}  // namespace Korrund
