#pragma once

#include "Engine/Drawing/Renderer.h"

// The shader "Sprites/Billboard", which all figures share in one draw call. One picture serves all sides: its neutral
// greys (red, green and blue the same) are looked up in the side's ramp, and what has any colour keeps it.

namespace Korrund {

const Corvane::MaterialPtr& FigureMaterial();

// What differs between renderers travels with their vertices.
namespace FigureShader {

// The colour that leaves a picture as it is. Below it darkens, above it pales; 1 is white.
inline constexpr Corvane::Color neutral{0.5f, 0.5f, 0.5f, 1};
inline constexpr Corvane::Color noOutline{0, 0, 0, 0};

// Gives a fragment shader `vec3 Ramp(float grey)`, in the colours that SetTeamColor has chosen.
std::string WithRamp(std::string_view fragment);

// Chooses the ramp. What is tinted leans by `accent` within its side's colour: -1 towards leaf green, amber or violet,
// 1 towards sky blue, rose or violet.
void SetTeamColor(Corvane::Renderer& renderer, Corvane::Color playerColor, float accent = 0);
void SetColor(Corvane::Renderer& renderer, Corvane::Color color);
void SetOutlineColor(Corvane::Renderer& renderer, Corvane::Color color);
Corvane::Color GetColor(const Corvane::Renderer& renderer);
Corvane::Color GetOutlineColor(const Corvane::Renderer& renderer);

// How one quad is drawn; it goes where other shaders have the colour of a corner.
struct Look {
    enum class Kind { Outline, Solid, Ghost };  // all in the outline's colour; as drawn; with its face less see-through

    float light = 0;  // 1: white, -1: dusk
    float alpha = 1;
    bool isTinted = true;  // else only the alpha of the renderer's colour counts
    Kind kind = Kind::Solid;

    Corvane::Color Packed() const { return {light + 1, isTinted ? 1.0f : 0.0f, static_cast<float>(kind), alpha}; }
};

}  // namespace FigureShader

}  // namespace Korrund
