#pragma once

#include "Engine/Drawing/MeshEffect.h"

namespace Corvane {

// Draws the shape of its object's picture in one colour. Screens tint highlights with it.
class ColorOverlay : public MeshEffect {
public:
    Color EffectColor() const { return effectColor_; }
    void SetEffectColor(Color color);
    void ModifyMesh(std::span<WideVertex> vertices) override;

private:
    Color effectColor_{0, 0, 0, 0.5f};
};

}  // namespace Corvane
