#include "Tovrenn.Match/arena/figures/Pin.h"

#include <cmath>
#include <numbers>

#include "Tovrenn.Match/arena/units/UnitSprite.h"

namespace Korrund {

Pin Pin::Turned(float degreesClockwise) const {
    if (degreesClockwise == 0) return *this;
    const float angle = degreesClockwise * (std::numbers::pi_v<float> / 180);
    const float cos = std::cos(angle), sin = std::sin(angle);
    return {at, x * cos - y * sin, x * sin + y * cos};
}

void PaintPinned(Painter& painter, const Sprite& sprite, const Pin& pin, FigureShader::Look look) {
    const Vec2 size = sprite.size * (1 / sprite.pixelsPerUnit);
    const Vec2 across = pin.x * size.x, up = pin.y * size.y;
    const Vec2 low = pin.at * (1 / pixelsPerCell) - across * sprite.pivot.x - up * sprite.pivot.y;
    const Color color = look.Packed();
    const Rect& uv = sprite.uv;
    const auto corner = [&](Vec2 point, float u, float v) {
        return Painter::SpaceCorner{{point.x, point.y, 0}, {u, v}, color};
    };
    painter.SpaceQuad(sprite.texture,
                      {corner(low, uv.x, uv.y), corner(low + up, uv.x, uv.Top()),
                       corner(low + up + across, uv.Right(), uv.Top()), corner(low + across, uv.Right(), uv.y)});
}

// Draws copies around the picture. Few figures have an outline, and only for a short time, so this costs less than a
// shader that samples the surroundings of every pixel of all figures.
void PaintOutline(Painter& painter, const Renderer& renderer, const Sprite& sprite, const Pin& pin, float alpha) {
    if (FigureShader::GetOutlineColor(renderer).a <= 0) return;
    for (float degrees = 0; degrees < 360; degrees += 45)
        PaintPinned(painter, sprite, {pin.at + Pin().Turned(degrees).x * UnitSprite::OutlineSize, pin.x, pin.y},
                    {.alpha = alpha, .kind = FigureShader::Look::Kind::Outline});
}

}  // namespace Korrund
