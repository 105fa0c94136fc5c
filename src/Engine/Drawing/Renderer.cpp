#include "Engine/Drawing/Renderer.h"

namespace Corvane {

void SpriteRenderer::SetSprite(SpritePtr sprite) {
    if (sprite == sprite_) return;
    sprite_ = std::move(sprite);
    Repaint();
}

void SpriteRenderer::SetColor(Color color) {
    if (color == color_) return;
    color_ = color;
    Repaint();
}

void SpriteRenderer::SetFlip(bool x, bool y) {
    flipX_ = x, flipY_ = y;
    Repaint();
}

void SpriteRenderer::SetSize(Vec2 size) {
    size_ = size;
    Repaint();
}

Rect SpriteRenderer::Area() const {
    if (!sprite_) return {};
    const Vec2 size = size_ == Vec2() ? sprite_->size / sprite_->pixelsPerUnit : size_;
    const Vec2 pivot{flipX_ ? 1 - sprite_->pivot.x : sprite_->pivot.x,
                     flipY_ ? 1 - sprite_->pivot.y : sprite_->pivot.y};
    return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

void SpriteRenderer::Paint(Painter& painter) {
    if (!sprite_) return;
    const Rect area = Area();
    if (size_ != Vec2() && sprite_->border != Sprite::Border())
        return painter.Sliced(*sprite_, area, color_, 1 / sprite_->pixelsPerUnit);
    Rect uv = sprite_->uv;
    if (flipX_) uv.x += uv.width, uv.width = -uv.width;
    if (flipY_) uv.y += uv.height, uv.height = -uv.height;
    painter.Picture(sprite_->texture, area, uv, color_);
}

}  // namespace Corvane
