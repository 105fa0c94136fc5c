#pragma once

#include <vector>

#include "Engine/Drawing/Renderer.h"

namespace Korrund {

// Where something is about to hit: a ring on the ground for each place, in which another one closes until it does.
class AreaMarks : public Corvane::Renderer {
public:
    AreaMarks() { SetFacing(Corvane::Facing::World), marks_.reserve(1); }

    Corvane::SpritePtr ring, closing;  // two cells in radius

    void Add(Corvane::Vec3 place, float radius, double impactTime);  // game time

    void Disabled() { marks_.clear(), Repaint(); }
    void Update() {
        if (!marks_.empty()) Repaint();
    }
    void Paint(Corvane::Painter& painter) override;

private:
    struct Mark {
        Corvane::Vec3 place;
        float radius;
        double start, impact;
    };
    std::vector<Mark> marks_;
};

}  // namespace Korrund
