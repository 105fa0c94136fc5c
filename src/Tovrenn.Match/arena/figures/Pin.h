#pragma once

#include "Engine/Drawing/Painter.h"
#include "Tovrenn.Match/arena/units/FigureShader.h"

namespace Korrund {

// Figures are measured in pixels of the screen as designed.
inline constexpr float pixelsPerCell = 55;
inline constexpr float groundSquash = 0.727f;  // a circle on the ground is seen so high for its width

// Where a picture is pinned, in such pixels with y up: its pivot, and what becomes of one step right and one step up.
struct Pin {
    Corvane::Vec2 at{}, x{1, 0}, y{0, 1};

    Corvane::Vec2 Point(Corvane::Vec2 p) const { return at + x * p.x + y * p.y; }
    Pin Moved(Corvane::Vec2 by) const { return {Point(by), x, y}; }
    Pin Scaled(float wide, float high) const { return {at, x * wide, y * high}; }
    Pin Scaled(float by) const { return Scaled(by, by); }
    Pin Turned(float degreesClockwise) const;
};

// For a renderer with the figures' material.
void PaintPinned(Corvane::Painter& painter, const Corvane::Sprite& sprite, const Pin& pin, FigureShader::Look look);
// For what goes with a figure and isn't lit with it.
inline FigureShader::Look Untinted(float alpha = 1) {
    return {.alpha = alpha, .isTinted = false};
}
// A line of the renderer's outline colour around the picture, when it has one. Paint it first.
void PaintOutline(Corvane::Painter& painter, const Corvane::Renderer& renderer, const Corvane::Sprite& sprite,
                  const Pin& pin, float alpha);

}  // namespace Korrund
