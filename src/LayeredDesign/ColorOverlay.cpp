/*
 * Replaces the colour of each vertex by the effect colour, alpha included, and has the mesh
 * rebuilt whenever that colour is set.
 */
#include "LayeredDesign/ColorOverlay.h"

#include "Engine/SceneFile/Element.h"

namespace Corvane {

void ColorOverlay::SetEffectColor(Color color) {
    effectColor_ = color;
    Rebuild();
}

void ColorOverlay::ModifyMesh(std::span<WideVertex> vertices) {
    const PackedColor color = Pack(effectColor_);
    for (WideVertex& vertex : vertices) vertex.color = color;
}

ELEMENT(ColorOverlay).Value("effectColor", &ColorOverlay::SetEffectColor);

}  // namespace Corvane
