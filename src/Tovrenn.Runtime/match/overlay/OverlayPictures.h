#pragma once

#include <array>

#include "Engine/Drawing/Painter.h"

namespace Korrund {

// The pictures for bars and numbers above the field. All are on one texture, so that everything is drawn in one draw
// call, and changing a number needs no text layout.
struct OverlayPictures {
    OverlayPictures();

    SpritePtr well, fill, warning;
    std::array<SpritePtr, 10> digits;

    // Draws a bar with round ends, whatever its length.
    static void Capsule(Painter& painter, const Sprite& sprite, Rect area, Color color);
    void Number(Painter& painter, unsigned value, Vec2 middle, float height, Color color) const;
};

}  // namespace Korrund
