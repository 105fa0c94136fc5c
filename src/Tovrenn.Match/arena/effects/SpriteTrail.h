#pragma once

#include <vector>

#include "Engine/Drawing/Renderer.h"

namespace Korrund {

// Leaves fading copies of a moving sprite.
class SpriteTrail : public Corvane::Renderer {
public:
    SpriteTrail() { SetFacing(Corvane::Facing::World); }

    float interval = 0.08f, seconds = 0.35f;  // seconds between two copies, and for which each is visible

    void SetSource(Corvane::Ref<Corvane::SpriteRenderer> source);

    void Disabled() { copies_.clear(); }
    void Update();
    void Paint(Corvane::Painter& painter) override;

private:
    struct Copy {
        Corvane::SpritePtr sprite;
        Corvane::Matrix place;
        double time;
    };
    Corvane::Ref<Corvane::SpriteRenderer> source_;
    std::vector<Copy> copies_;  // the oldest first
    Corvane::Vec3 lastPlace_;
};

}  // namespace Korrund
