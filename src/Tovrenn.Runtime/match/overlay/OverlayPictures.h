#pragma once

#include <array>

#include "Engine/Drawing/Painter.h"

namespace Korrund {

// The pictures for bars and numbers above the field. All are on one texture, so that everything is drawn in one draw
// call, and changing a number needs no text layout.
struct OverlayPictures {
    OverlayPictures();

    Corvane::SpritePtr well, fill, warning;
    std::array<Corvane::SpritePtr, 10> digits;

    // Draws a bar with round ends, whatever its length.
    static void Capsule(Corvane::Painter& painter, const Corvane::Sprite& sprite, Corvane::Rect area,
                        Corvane::Color color);
    void Number(Corvane::Painter& painter, unsigned value, Corvane::Vec2 middle, float height,
                Corvane::Color color) const;
};

}  // namespace Korrund
