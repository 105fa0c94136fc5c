#pragma once

#include <vector>

#include "Engine/Drawing/Graphic.h"
#include "Tovrenn.Runtime/match/overlay/OverlayPictures.h"

namespace Korrund {

// The damage numbers that rise from a hit entity and fade out.
class DamageResults : public Graphic {
public:
    DamageResults() { raycastTarget = false; }

    float lift = 0;  // distance above `place` at which a number starts

    void Add(std::uint32_t damage, Vec2 place, Color color);  // `place` in local coordinates
    bool IsEmpty() const { return numbers_.empty(); }

    void Disabled() { numbers_.clear(), Repaint(); }
    void Update();
    void Paint(Painter& painter) override;

private:
    struct DamageResult {
        unsigned damage;
        Vec2 place;
        Color color;
        double start;
    };
    const OverlayPictures pictures_;
    std::vector<DamageResult> numbers_;
};

}  // namespace Korrund
