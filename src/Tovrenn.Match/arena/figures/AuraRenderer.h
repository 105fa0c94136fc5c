#pragma once

#include "Tovrenn.Match/arena/figures/FigureRenderer.h"

namespace Korrund {

// Shows the range of an aura: a ring on the ground, with sprigs that move around it.
class AuraRenderer : public Renderer {
public:
    explicit AuraRenderer(const FigureRenderer& bearer);  // `bearer` belongs to the same template

    // without effect on a view with an entity, whose own range is shown
    void ShowRange(float cells) { radius_ = cells * pixelsPerCell; }

    void Disabled() { radius_ = 0; }
    void LateUpdate();
    void Paint(Painter& painter) override;

private:
    const FigureRenderer& bearer_;
    float radius_ = 0;  // pixels
};

}  // namespace Korrund
