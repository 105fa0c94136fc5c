#pragma once

#include <vector>

#include "Engine/Drawing/Renderer.h"

namespace Corvane {

// The way that its object has come, facing the camera. It grows thinner and fainter towards its end.
class TrailRenderer : public Renderer {
public:
    TrailRenderer() { SetFacing(Facing::World); }

    SpritePtr sprite;
    float seconds = 0.2f;  // for which a place stays
    // World units from one picture to the next. 0: a ribbon instead, with the picture's middle column across it.
    float spacing = 0;
    float size = 1, endSize = 0;  // times that of the picture

    void Clear();  // it begins anew where the object is next seen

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
