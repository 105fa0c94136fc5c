#pragma once

#include "Engine/Drawing/Graphic.h"
#include "base/Enum.h"

namespace Corvane {

// A plate that fills the element.
class Panel : public Graphic {
public:
    const Plate& GetPlate() const { return plate_; }
    void SetPlate(const Plate& plate);
    void Paint(Painter& painter) override;

private:
    Plate plate_;
};

// Horizontal starts at the left, Vertical at the foot, Radial at the top and turns clockwise.
ENUM(ImageFill, None, Horizontal, Vertical, Radial)

// Shows a sprite: whole, nine-sliced, or a part of it, as bars and cool-downs need.
class Image : public Graphic {
public:
    using Fill = ImageFill;

    const SpritePtr& GetSprite() const { return sprite_; }
    void SetSprite(SpritePtr sprite);
    bool keepsAspect = false;  // the largest size that fits, in the middle; call Repaint() after a change
    bool fillsCentre = true;   // of a sprite with borders

    void SetFill(Fill fill, bool reversed = false);  // `reversed`: from the other end
    float FillAmount() const { return amount_; }
    void SetFillAmount(float amount);  // 0 to 1

    void Paint(Painter& painter) override;

private:
    void PaintRadial(Painter& painter, const Rect& area) const;

    SpritePtr sprite_;
    Fill fill_ = Fill::None;
    bool reversed_ = false;
    float amount_ = 1;
};

// A whole texture or a part of it.
class RawImage : public Graphic {
public:
    const TexturePtr& GetTexture() const { return texture_; }
    void SetTexture(TexturePtr texture);
    void SetUv(const Rect& uv);
    void Paint(Painter& painter) override;

private:
    TexturePtr texture_;
    Rect uv_{0, 0, 1, 1};
};

}  // namespace Corvane
