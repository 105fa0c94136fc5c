/*
 * Translates pictures, text and plates into vertices, four a quad, in the order lower left, upper
 * left, upper right, lower right. Fill() and Sliced() go through Picture(), and a plain plate
 * through Quad(); these two switch to SpaceQuad() for objects in the world. On a canvas, each quad
 * is added to painting_ together with the bounds it covers, and its vertices are filled in right
 * after.
 */
#include "Engine/Drawing/Painter.h"

#include <algorithm>

namespace Corvane {
namespace {

// Takes four pointers instead of an array, because glyph and plate vertices are larger than the
// PictureVertex they contain. Only that part is assigned; their other fields keep their values.
void SetCorners(PictureVertex* const (&vertices)[4], const Rect& area, const Rect& uv, PackedColor color) {
    *vertices[0] = {{area.x, area.y}, {uv.x, uv.y}, color};
    *vertices[1] = {{area.x, area.Top()}, {uv.x, uv.Top()}, color};
    *vertices[2] = {{area.Right(), area.Top()}, {uv.Right(), uv.Top()}, color};
    *vertices[3] = {{area.Right(), area.y}, {uv.Right(), uv.y}, color};
}

Rect Grow(const Rect& rect, float by) {
    return {rect.x - by, rect.y - by, rect.width + 2 * by, rect.height + 2 * by};
}

// True for a mere gradient, such as the background of a page, which needs no plate shader.
bool IsPlain(const Plate& plate) {
    // The simple path in Draw() colours just the foot and top corners, so a sideways gradient or
    // one that ends early needs the plate shader.
    return plate.radius <= 0 && plate.footRadius <= 0 && plate.fade == 1 && !plate.sideways && plate.rim <= 0 &&
           plate.lip <= 0 && plate.ring <= 0 && plate.gloss <= 0 && plate.outline <= 0 && plate.shadow.color.a <= 0;
}

}  // namespace

void Painter::Fill(const Rect& area, Color color) {
    Picture(nullptr, area, {0, 0, 1, 1}, color);
}

void Painter::Picture(const TexturePtr& texture, const Rect& area, const Rect& uv, Color tint) {
    // In the world the rectangle lies at depth 0 of the object, and the tint is passed on
    // unpacked.
    if (inWorld_)
        return SpaceQuad(texture, {{{{area.x, area.y, 0}, {uv.x, uv.y}, tint},
                                    {{area.x, area.Top(), 0}, {uv.x, uv.Top()}, tint},
                                    {{area.Right(), area.Top(), 0}, {uv.Right(), uv.Top()}, tint},
                                    {{area.Right(), area.y, 0}, {uv.Right(), uv.y}, tint}}});
    auto* v = painting_.AddQuad<PictureVertex>(VertexKind::Picture, texture, area);
    SetCorners({v, v + 1, v + 2, v + 3}, area, uv, Pack(tint));
}

void Painter::Quad(const TexturePtr& texture, const std::array<Corner, 4>& corners) {
    if (inWorld_) {
        const auto deep = [](const Corner& one) {
            return SpaceCorner{{one.point.x, one.point.y, 0}, one.uv, one.color};
        };
        return SpaceQuad(texture, {deep(corners[0]), deep(corners[1]), deep(corners[2]), deep(corners[3])});
    }
    // The corners may form any shape, so the bounds are collected from all four.
    Vec2 low = corners[0].point, high = low;
    for (const Corner& corner : corners) {
        low = {std::min(low.x, corner.point.x), std::min(low.y, corner.point.y)};
        high = {std::max(high.x, corner.point.x), std::max(high.y, corner.point.y)};
    }
    const Rect bounds{low.x, low.y, high.x - low.x, high.y - low.y};
    auto* v = painting_.AddQuad<PictureVertex>(VertexKind::Picture, texture, bounds);
    for (const Corner& corner : corners) *v++ = {corner.point, corner.uv, Pack(corner.color)};
}

void Painter::Sliced(const Sprite& sprite, const Rect& area, Color tint, float borderScale, bool centre) {
    Sprite::Border border{sprite.border.left * borderScale, sprite.border.bottom * borderScale,
                          sprite.border.right * borderScale, sprite.border.top * borderScale};
    // Borders that are larger than the area shrink together.
    const auto shrink = [](float& a, float& b, float room) {
        // Borders of 30 and 10 in a room of 20 are halved to 15 and 5. A negative room counts as
        // 0, and a sum of 0 returns before the division.
        if (a + b <= room || a + b <= 0) return;
        const float by = std::max(room, 0.0f) / (a + b);
        a *= by, b *= by;
    };
    shrink(border.left, border.right, area.width);
    shrink(border.bottom, border.top, area.height);
    const float x[] = {area.x, area.x + border.left, area.Right() - border.right, area.Right()};
    const float y[] = {area.y, area.y + border.bottom, area.Top() - border.top, area.Top()};
    // How much uv one unit of the sprite's size takes. The uv borders come from the unscaled
    // sprite, so a scaled or shrunken border still shows its whole part of the picture.
    const Vec2 pixel{sprite.uv.width / std::max(sprite.size.x, 1.0f), sprite.uv.height / std::max(sprite.size.y, 1.0f)};
    const float u[] = {sprite.uv.x, sprite.uv.x + sprite.border.left * pixel.x,
                       sprite.uv.Right() - sprite.border.right * pixel.x, sprite.uv.Right()};
    const float v[] = {sprite.uv.y, sprite.uv.y + sprite.border.bottom * pixel.y,
                       sprite.uv.Top() - sprite.border.top * pixel.y, sprite.uv.Top()};
    // Column by column, each from the foot up: mesh effects rely on this order. Without the centre
    // there are eight quads instead of nine.
    for (int column = 0; column < 3; column++)
        for (int row = 0; row < 3; row++)
            if (centre || column != 1 || row != 1)
                Picture(sprite.texture, {x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]},
                        {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]}, tint);
}

void Painter::Text(const TexturePtr& page, std::span<const GlyphQuad> glyphs) {
    for (const GlyphQuad& glyph : glyphs) {
        Rect bounds = glyph.area;
        // The slant moves only the upper corners. At -3 the bounds start 3 further left, at 3 they
        // reach 3 further right; both are 3 wider.
        bounds.x += std::min(glyph.slant, 0.0f);
        bounds.width += std::abs(glyph.slant);
        auto* v = painting_.AddQuad<GlyphVertex>(VertexKind::Glyph, page, bounds);
        SetCorners({v, v + 1, v + 2, v + 3}, glyph.area, glyph.uv, Pack(glyph.bottom));
        // SetCorners() gave all four the bottom colour, so the upper two are changed afterwards.
        v[1].color = v[2].color = Pack(glyph.top);
        v[1].point.x += glyph.slant;
        v[2].point.x += glyph.slant;
        for (int i = 0; i < 4; i++) {
            v[i].scale = glyph.range;
            // The growth as a share of the range: 1 with a range of 4 gives 0.25.
            v[i].offset = glyph.grow / glyph.range;
        }
    }
}

void Painter::Draw(const Plate& plate, const Rect& area, Color tint) {
    if (IsPlain(plate)) {
        const Color top = plate.top * tint, bottom = plate.bottom * tint;
        return Quad(nullptr, {{{{area.x, area.y}, {}, bottom},
                               {{area.x, area.Top()}, {}, top},
                               {{area.Right(), area.Top()}, {}, top},
                               {{area.Right(), area.y}, {}, bottom}}});
    }
    const Plate::Shadow& shadow = plate.shadow;
    // A blur is invisible beyond about its own length.
    const float reach = shadow.color.a > 0 ? shadow.grow + shadow.blur : 0;
    // The quad must cover all that the shader draws outside the area. With an outline of 2 and a
    // shadow that grows by 1, blurs by 8 and falls by 4, it reaches 11 to the sides, 15 below and
    // 7 above.
    Rect drawn = Grow(area, plate.outline + 1);
    if (shadow.color.a > 0) {
        Rect cast = Grow(area, plate.outline + reach);
        cast.y -= shadow.down;
        drawn = Union(drawn, cast);
    }
    PlateVertex one{};
    one.scale = 1;
    one.halfWidth = area.width / 2;
    one.halfHeight = area.height / 2;
    // No radius exceeds half the shorter side: in an area of 100 by 40, a radius of 50 becomes 20.
    // A negative foot radius means the same as the upper one.
    const float most = std::min(one.halfWidth, one.halfHeight);
    one.radius = std::min(plate.radius, most);
    one.footRadius = plate.footRadius < 0 ? one.radius : std::min(plate.footRadius, most);
    one.rim = plate.rim, one.lip = plate.lip, one.ring = plate.ring, one.gloss = plate.gloss;
    one.outline = plate.outline;
    one.shadowDown = shadow.down, one.shadowBlur = shadow.blur, one.shadowGrow = plate.outline + shadow.grow;
    // The gradient's position is fadeStart plus the distance from the middle times fadeX or fadeY.
    // For a height of 100 and a fade of 0.5 the length is 50, which gives 0 at the top and 1 in
    // the middle. The lower limit avoids a division by zero.
    const float length = (plate.sideways ? area.width : area.height) * std::max(plate.fade, 0.001f);
    one.fadeX = plate.sideways ? 1 / length : 0;
    one.fadeY = plate.sideways ? 0 : -1 / length;
    one.fadeStart = (plate.sideways ? one.halfWidth : one.halfHeight) / length;
    one.top = Pack(plate.top * tint), one.bottom = Pack(plate.bottom * tint);
    one.rimColor = Pack(plate.rimColor * tint), one.lipColor = Pack(plate.lipColor * tint);
    one.ringColor = Pack(plate.ringColor * tint), one.outlineColor = Pack(plate.outlineColor * tint);
    one.shadowColor = Pack(shadow.color * tint);

    auto* v = painting_.AddQuad<PlateVertex>(VertexKind::Plate, nullptr, drawn);
    // All values are copied first, since SetCorners() then sets the point, uv and colour of each
    // corner; the other way round they would be lost.
    for (int i = 0; i < 4; i++) v[i] = one;
    const Vec2 middle = area.Center();
    // The uv of a plate are distances from its middle, in the same units as halfWidth and
    // halfHeight.
    SetCorners({v, v + 1, v + 2, v + 3}, drawn, {drawn.x - middle.x, drawn.y - middle.y, drawn.width, drawn.height},
               Pack(Color()));
}

}  // namespace Corvane
