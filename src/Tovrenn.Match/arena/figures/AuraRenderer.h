#pragma once

#include "Tovrenn.Match/arena/figures/FigureRenderer.h"

namespace Korrund {

// Shows how far its bearer's aura reaches: a ring on the ground, with sprigs that wander round it.
class AuraRenderer : public Corvane::Renderer {
public:
    explicit AuraRenderer(const FigureRenderer& bearer);  // a part of the same template

    void ShowRange(float cells) { radius_ = cells * pixelsPerCell; }  // a view with an entity shows that one's

    void Disabled() { radius_ = 0; }
    void LateUpdate();
    void Paint(Corvane::Painter& painter) override;

private:
    const FigureRenderer& bearer_;
    float radius_ = 0;  // pixels
};

}  // namespace Korrund
