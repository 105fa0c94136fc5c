#pragma once

#include <vector>

#include "Engine/Drawing/Renderer.h"

namespace Korrund {

// Leaves fading copies of a moving sprite.
class SpriteTrail : public Renderer {
public:
    SpriteTrail() { SetFacing(Facing::World); }

    float interval = 0.08f, seconds = 0.35f;  // seconds between two copies, and for which each is visible

    void SetSource(Ref<SpriteRenderer> source);

    void Disabled() { copies_.clear(); }
    void Update();
    void Paint(Painter& painter) override;

private:
    struct Copy {
        SpritePtr sprite;
        Matrix place;
        double time;
    };
    Ref<SpriteRenderer> source_;
    std::vector<Copy> copies_;  // the oldest first
    Vec3 lastPlace_;
};

}  // namespace Korrund
