#pragma once

#include <vector>

#include "Engine/Drawing/Renderer.h"

namespace Korrund {

// Marks areas that are about to be hit: a ring on the ground, and a second one inside that reaches it at the moment of
// the hit.
class AreaMarks : public Renderer {
public:
    AreaMarks() { SetFacing(Facing::World), marks_.reserve(1); }

    SpritePtr ring, closing;  // drawn with a radius of two cells

    void Add(Vec3 place, float radius, double impactTime);  // game time

    void Disabled() { marks_.clear(), Repaint(); }
    void Update() {
        if (!marks_.empty()) Repaint();
    }
    void Paint(Painter& painter) override;

private:
    struct Mark {
        Vec3 place;
        float radius;
        double start, impact;
    };
    std::vector<Mark> marks_;
};

}  // namespace Korrund
