#pragma once

#include <vector>

#include "Engine/Drawing/Graphic.h"
#include "Tovrenn.Runtime/match/overlay/OverlayPictures.h"

namespace Korrund {

// The numbers that rise from who was hit, and fade.
class DamageResults : public Corvane::Graphic {
public:
    DamageResults() { raycastTarget = false; }

    float lift = 0;  // how far above its place a number starts

    void Add(std::uint32_t damage, Corvane::Vec2 place, Corvane::Color color);  // in its own coordinates
    bool IsEmpty() const { return numbers_.empty(); }

    void Disabled() { numbers_.clear(), Repaint(); }
    void Update();
    void Paint(Corvane::Painter& painter) override;

private:
    struct DamageResult {
        unsigned damage;
        Corvane::Vec2 place;
        Corvane::Color color;
        double start;
    };
    const OverlayPictures pictures_;
    std::vector<DamageResult> numbers_;
};

}  // namespace Korrund
