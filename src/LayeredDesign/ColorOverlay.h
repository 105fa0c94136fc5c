#pragma once

#include "Engine/Drawing/MeshEffect.h"

namespace Corvane {

// Paints the picture on its object in one colour; only the picture's shape is left. Screens tint highlights with it.
class ColorOverlay : public MeshEffect {
public:
    Color EffectColor() const { return effectColor_; }
    void SetEffectColor(Color color);
    void ModifyMesh(std::span<WideVertex> vertices) override;

private:
    Color effectColor_{0, 0, 0, 0.5f};
};

}  // namespace Corvane
