/*
 * Turns plates, sprites and textures into quads for canvas elements. The setters store a value and
 * call Repaint(); Paint() then makes the quads from what is stored. Image::Paint() decides in a
 * fixed order: without a sprite it fills the area, then it fits the aspect, then it takes nine
 * slices, a radial fan or one cut rectangle. The ELEMENT tables connect named values with these
 * setters and fields.
 */
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/SceneFile/Mirroring.h"
#include "Engine/Text/Fonts.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Corvane {

void Panel::SetPlate(const Plate& plate) {
    if (plate == plate_) return;
    plate_ = plate;
    Repaint();
}

void Panel::Paint(Painter& painter) {
    painter.Draw(plate_, Area(), GetColor());
}

void Image::SetSprite(SpritePtr sprite) {
    if (sprite == sprite_) return;
    sprite_ = std::move(sprite);
    Repaint();
}

void Image::SetFill(Fill fill, bool reversed) {
    fill_ = fill, reversed_ = reversed;
    Repaint();
}

void Image::SetFillAmount(float amount) {
    // Clamped before the comparison, so that setting 1.2 on a full bar doesn't paint it again.
    amount = std::clamp(amount, 0.0f, 1.0f);
    if (amount == amount_) return;
    amount_ = amount;
    Repaint();
}

void Image::Paint(Painter& painter) {
    Rect area = Area();
    if (!sprite_) return painter.Fill(area, GetColor());
    // A sprite of 50 by 50 in an area of 200 by 100 gets the scale min(4, 2) = 2: it is drawn 100
    // by 100, starting 50 from the left. The test of the size avoids a division by zero.
    if (keepsAspect && sprite_->size.x > 0 && sprite_->size.y > 0) {
        const float scale = std::min(area.width / sprite_->size.x, area.height / sprite_->size.y);
        const Vec2 size = sprite_->size * scale, middle = area.Center();
        area = {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
    }
    // Borders count only without a fill; a bar made from a bordered sprite is cut like any other
    // picture.
    if (fill_ == Fill::None && sprite_->border != Sprite::Border())
        return painter.Sliced(*sprite_, area, GetColor(), 1, fillsCentre);
    if (fill_ == Fill::Radial && amount_ < 1) return PaintRadial(painter, area);

    Rect uv = sprite_->uv;
    // Area and uv are cut by the same share, so that the picture is cropped, not squeezed.
    // Reversed with an amount of 0.25, an area 100 wide starts at 75 and is 25 wide.
    const float rest = reversed_ ? 1 - amount_ : 0;
    if (fill_ == Fill::Horizontal) {
        area = {area.x + area.width * rest, area.y, area.width * amount_, area.height};
        uv = {uv.x + uv.width * rest, uv.y, uv.width * amount_, uv.height};
    } else if (fill_ == Fill::Vertical) {
        area = {area.x, area.y + area.height * rest, area.width, area.height * amount_};
        uv = {uv.x, uv.y + uv.height * rest, uv.width, uv.height * amount_};
    }
    painter.Picture(sprite_->texture, area, uv, GetColor());
}

// A fan of triangles from the middle to the edge, with a joint at each corner that it passes.
void Image::PaintRadial(Painter& painter, const Rect& area) const {
    if (amount_ <= 0) return;
    constexpr float turn = 2 * std::numbers::pi_v<float>;
    // From the middle to the edge of a square of side 2; the angle runs clockwise from the top.
    const auto edge = [](float angle) {
        const Vec2 way{std::sin(angle), std::cos(angle)};
        // The larger part becomes 1 or -1: 0 degrees gives (0, 1), 45 degrees the corner (1, 1).
        return way / std::max(std::abs(way.x), std::abs(way.y));
    };
    const auto corner = [&](Vec2 at) {
        // Mirrored before both place and uv are derived from it: the fan turns the other way, but
        // the picture isn't flipped.
        if (reversed_) at.x = -at.x;
        const Vec2 part = (at + Vec2{1, 1}) / 2;
        const Rect& uv = sprite_->uv;
        return Painter::Corner{{area.x + area.width * part.x, area.y + area.height * part.y},
                               {uv.x + uv.width * part.x, uv.y + uv.height * part.y},
                               GetColor()};
    };
    const float end = amount_ * turn;
    float from = 0;
    // Corners lie at 45, 135, 225 and 315 degrees. An amount of 0.5 ends at 180 and gives three
    // pieces: 0 to 45, 45 to 135 and 135 to 180. The last corner is given twice, which makes a
    // triangle of each quad.
    for (float joint = turn / 8; from < end; joint += turn / 4) {
        const float to = std::min(joint, end);
        painter.Quad(sprite_->texture, {corner({0, 0}), corner(edge(from)), corner(edge(to)), corner(edge(to))});
        from = to;
    }
}

void RawImage::SetTexture(TexturePtr texture) {
    if (texture == texture_) return;
    texture_ = std::move(texture);
    Repaint();
}

void RawImage::SetUv(const Rect& uv) {
    uv_ = uv;
    Repaint();
}

void RawImage::Paint(Painter& painter) {
    painter.Picture(texture_, Area(), uv_, GetColor());
}

namespace {

// Changes one value of the panel's plate.
template <class T>
auto PlateValue(T Plate::*value) {
    return [value](Panel& panel, T wanted) {
        // Changes a copy, because SetPlate() compares with the old plate to decide whether to
        // repaint.
        Plate plate = panel.GetPlate();
        plate.*value = wanted;
        panel.SetPlate(plate);
    };
}

}  // namespace

// "plate" replaces the whole plate, so a value such as "radius" lasts only when it is applied
// after it.
ELEMENT(Panel)
    .Like("Graphic")
    .Value("plate", [](Panel& panel, const std::string& name) { panel.SetPlate(Theme::FindPlate(name)); })
    .Value("radius", PlateValue(&Plate::radius))
    .Value("rim", PlateValue(&Plate::rim))
    .Value("lip", PlateValue(&Plate::lip))
    .Value("ring", PlateValue(&Plate::ring))
    .Value("ringColor", PlateValue(&Plate::ringColor))
    .Value("from", PlateValue(&Plate::top))  // gradient of the face
    .Value("to", PlateValue(&Plate::bottom));
ELEMENT(Image)
    .Like("Graphic")
    .Value("picture", [](Image& image, const std::string& name) { image.SetSprite(Pictures::Find(name)); })
    .Value("fillKind", [](Image& image, ImageFill kind) { image.SetFill(kind); })
    .Value("fill", &Image::SetFillAmount)
    .Value("fillsCentre", &Image::fillsCentre)
    .Value("keepsAspect", &Image::keepsAspect)
    .Value("isArrow", [](Image& image, bool isArrow) {  // mirrored where text runs from right to left
        if (isArrow && Fonts::RightToLeft()) image.Object().Place().SetLocalScale({-1, 1, 1});
        if (isArrow) Mirroring::FollowAsArrow(image.Object());
    });
ELEMENT(RawImage)
    .Like("Graphic")
    .Value("uv", &RawImage::SetUv)
    .Value("picture", [](RawImage& image, const std::string& name) {
        const SpritePtr sprite = Pictures::Find(name);
        image.SetTexture(sprite->texture);
        image.SetUv(sprite->uv);
    });

}  // namespace Corvane
