#pragma once

#include "Engine/Drawing/Renderer.h"

// The shader "Sprites/Billboard", with which all figures share a draw call. One picture serves both sides: its pure
// greys (equal red, green and blue) are replaced by the side's colours, all other colours are kept.

namespace Korrund {

const MaterialPtr& FigureMaterial();

// The properties that differ between renderers are stored in their vertices.
namespace FigureShader {

// The tint that changes nothing. Smaller values darken, larger ones lighten; 1 is white.
inline constexpr Color neutral{0.5f, 0.5f, 0.5f, 1};
inline constexpr Color noOutline{0, 0, 0, 0};

// Adds the function `vec3 Ramp(float grey)` to a fragment shader; it returns the colours that SetTeamColor has chosen.
std::string WithRamp(std::string_view fragment);

// Chooses the colours of the player's side. `accent` (-1 to 1) varies them, so that figures of one side differ: the
// local side from leaf green to sky blue, foes from amber to rose, allies towards violet.
void SetTeamColor(Renderer& renderer, Color playerColor, float accent = 0);
void SetColor(Renderer& renderer, Color color);
void SetOutlineColor(Renderer& renderer, Color color);
Color GetColor(const Renderer& renderer);
Color GetOutlineColor(const Renderer& renderer);

// The look of one quad. It is stored in place of a vertex colour.
struct Look {
    // Outline: filled with the outline's colour. Ghost: with a less transparent face
    enum class Kind { Outline, Solid, Ghost };

    float light = 0;  // 1: white, -1: dark
    float alpha = 1;
    bool isTinted = true;  // false: takes only the alpha of the renderer's colour
    Kind kind = Kind::Solid;

    Color Packed() const { return {light + 1, isTinted ? 1.0f : 0.0f, static_cast<float>(kind), alpha}; }
};

}  // namespace FigureShader

}  // namespace Korrund
