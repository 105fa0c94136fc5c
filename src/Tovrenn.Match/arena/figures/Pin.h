#pragma once

#include "Engine/Drawing/Painter.h"
#include "Tovrenn.Match/arena/units/FigureShader.h"

namespace Korrund {

// Lengths of figures are in pixels of the designed screen.
inline constexpr float pixelsPerCell = 55;
inline constexpr float groundSquash = 0.727f;  // ratio of height to width of a circle on the ground

// The transformation of a picture in such pixels, y up: the position of its pivot, and the images of the unit vectors
// to the right and up.
struct Pin {
    Vec2 at{}, x{1, 0}, y{0, 1};

    Vec2 Point(Vec2 p) const { return at + x * p.x + y * p.y; }
    Pin Moved(Vec2 by) const { return {Point(by), x, y}; }
    Pin Scaled(float wide, float high) const { return {at, x * wide, y * high}; }
    Pin Scaled(float by) const { return Scaled(by, by); }
    Pin Turned(float degreesClockwise) const;
};

// For a renderer with the material of figures.
void PaintPinned(Painter& painter, const Sprite& sprite, const Pin& pin, FigureShader::Look look);
// The look of extras that don't take the figure's tint.
inline FigureShader::Look Untinted(float alpha = 1) {
    return {.alpha = alpha, .isTinted = false};
}
// Paints an outline around the picture, in the renderer's outline colour if it has one. Call it before painting the
// picture.
void PaintOutline(Painter& painter, const Renderer& renderer, const Sprite& sprite, const Pin& pin, float alpha);

}  // namespace Korrund
