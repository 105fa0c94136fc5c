#pragma once

#include <vector>

#include "Engine/Drawing/Renderer.h"

namespace Corvane {

// The path of its object, facing the camera. It grows thinner and fainter towards its end.
class TrailRenderer : public Renderer {
public:
    TrailRenderer() { SetFacing(Facing::World); }

    SpritePtr sprite;
    float seconds = 0.2f;  // how long a place of the path stays visible
    // World units from one picture to the next. 0: a ribbon instead, with the picture's middle column across it.
    float spacing = 0;
    float size = 1, endSize = 0;  // factors of the picture's size

    void Clear();  // starts a new path where the object is next drawn

    void Enabled() { Clear(); }
    void Update();
    void Paint(Painter& painter) override;

private:
    struct Mark {
        Vec3 position;
        double time;
    };
    void Follow();
    float AgeOf(const Mark& mark) const;  // 0 to 1
    void PaintRibbon(Painter& painter) const;

    std::vector<Mark> marks_;  // the oldest first
    Mark last_{};
    bool hasBegun_ = false;
};

}  // namespace Corvane
