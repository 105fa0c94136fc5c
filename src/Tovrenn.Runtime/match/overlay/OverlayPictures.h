#pragma once

#include <array>

#include "Engine/Drawing/Painter.h"

namespace Korrund {

// What bars and numbers above the field are made of. All lie on one texture, so that any number of them is one draw
// call, and a number that changes sets no text.
struct OverlayPictures {
    OverlayPictures();

    Corvane::SpritePtr well, fill, warning;
    std::array<Corvane::SpritePtr, 10> digits;

    // With round ends, whatever its length.
    static void Capsule(Corvane::Painter& painter, const Corvane::Sprite& sprite, Corvane::Rect area,
                        Corvane::Color color);
    void Number(Corvane::Painter& painter, unsigned value, Corvane::Vec2 middle, float height,
                Corvane::Color color) const;
};

}  // namespace Korrund
