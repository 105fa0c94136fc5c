/*
 * Looks up the overlay's pictures once and draws bars and numbers from them as plain quads,
 * without keeping any state between calls.
 */
#include "Tovrenn.Runtime/match/overlay/OverlayPictures.h"

#include <algorithm>

#include "Engine/Drawing/Pictures.h"

namespace Korrund {

OverlayPictures::OverlayPictures()
    : well(Pictures::Find("overlay/well")),
      fill(Pictures::Find("overlay/fill")),
      warning(Pictures::Find("overlay/warning")) {
    for (std::size_t i = 0; i < digits.size(); i++) digits[i] = Pictures::Find("overlay/digit-" + std::to_string(i));
}

void OverlayPictures::Capsule(Painter& painter, const Sprite& sprite, Rect area, Color color) {
    // A bar shorter than it is high gets narrower ends instead of overlapping ones: 100 by 20
    // gives ends of 10, but 6 by 20 gives ends of 3 and no middle.
    const float end = std::min(area.height, area.width) / 2, half = sprite.uv.width / 2;
    const Rect& uv = sprite.uv;
    painter.Picture(sprite.texture, {area.x, area.y, end, area.height}, {uv.x, uv.y, half, uv.height}, color);
    // A source width of 0 stretches the picture's central column over the whole middle.
    painter.Picture(sprite.texture, {area.x + end, area.y, area.width - 2 * end, area.height},
                    {uv.x + half, uv.y, 0, uv.height}, color);
    painter.Picture(sprite.texture, {area.Right() - end, area.y, end, area.height},
                    {uv.x + half, uv.y, half, uv.height}, color);
}

void OverlayPictures::Number(Painter& painter, unsigned value, Vec2 middle, float height, Color color) const {
    const float width = height * digits[0]->size.x / digits[0]->size.y, advance = width * 0.66f;  // outlines overlap
    float x = middle.x - width / 2;
    // Digits are drawn from the right, so x starts half an advance further right for each digit
    // after the first. 1234 starts 1.5 advances right of the centred position.
    for (unsigned rest = value; rest >= 10; rest /= 10) x += advance / 2;
    // Runs at least once, so that 0 is drawn as a digit.
    do {
        const Sprite& digit = *digits[value % 10];
        painter.Picture(digit.texture, {x, middle.y - height / 2, width, height}, digit.uv, color);
        x -= advance;
    } while (value /= 10);
}

}  // namespace Korrund
