#pragma once

#include "Engine/Component.h"
#include "Engine/Drawing/Drawable.h"
#include "Engine/Drawing/Painter.h"

namespace Corvane {

// Base of what is seen in the world: no canvas is needed. Below a canvas, its camera shows it. What has the higher
// sorting order is drawn later; among equals, what is nearer to the camera.
class Renderer : public Component, public Drawable {
public:
    Renderer() { needsCanvas_ = false; }

    int SortingOrder() const { return sortingOrder_; }
    void SetSortingOrder(int order) { sortingOrder_ = order; }
};

class SpriteRenderer : public Renderer {
public:
    const SpritePtr& GetSprite() const { return sprite_; }
    void SetSprite(SpritePtr sprite);
    Color GetColor() const { return color_; }
    void SetColor(Color color);
    void SetFlip(bool x, bool y);
    // Stretches the sprite to that many world units, borders unchanged. Zeros: its own size.
    void SetSize(Vec2 size);
    Rect Area() const;  // in its own coordinates

    void Paint(Painter& painter) override;

private:
    SpritePtr sprite_;
    Color color_;
    Vec2 size_;
    bool flipX_ = false, flipY_ = false;
};

}  // namespace Corvane
