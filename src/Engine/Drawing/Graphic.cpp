/*
 * Keeps the colour and material of a canvas element and asks for a repaint when they are set,
 * except when the colour stays the same.
 */
#include "Engine/Drawing/Graphic.h"

#include "Engine/SceneFile/Element.h"
#include "Engine/SceneObject.h"

namespace Corvane {

void Drawable::SetMaterial(MaterialPtr material) {
    material_ = std::move(material);
    Repaint();
}

void Graphic::SetColor(Color color) {
    if (color == color_) return;
    color_ = color;
    Repaint();
}

Rect Graphic::Area() const {
    return Object().Place().GetRect();
}

ELEMENT(Graphic).Value("color", &Graphic::SetColor).Value("raycastTarget", &Graphic::raycastTarget);

}  // namespace Corvane
