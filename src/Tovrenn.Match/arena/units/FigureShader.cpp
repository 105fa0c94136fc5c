/*
 * Builds the shared material of the figures and stores each renderer's colours in the form that
 * its shader reads. The setters write to three value slots, which arrive in the shader as uv1, uv2
 * and uv3, and the getters undo the conversion. Ramp turns greys into the side's colours, and the
 * fragment shader then applies the accent, the tint, the light and the outline.
 */
#include "Tovrenn.Match/arena/units/FigureShader.h"

namespace Korrund {

namespace {

// The indexes of the renderer's values. With zeros, a picture is shown as it was drawn, which is right for the local
// side.
constexpr std::size_t teamColorSlot = 0;  // holds 1 minus the player's colour, and the accent
constexpr std::size_t colorSlot = 1;      // holds the difference from the neutral colour
constexpr std::size_t outlineColorSlot = 2;

// Uses no tables and no branches, because both are slow on software renderers.
constexpr std::string_view rampSource = R"(
#define RGB(hex) (vec3(float(hex >> 16), float((hex >> 8) & 255), float(hex & 255)) / 255.0)
#define SIDE(own, foe, ally) mix(mix(RGB(own), RGB(foe), side.x), RGB(ally), side.y)
vec3 Ramp(float grey) {
    vec2 side = vec2(step(0.5, uv1.z), step(0.5, uv1.x) * step(uv1.y, 0.2));
    float at = grey * 5.0;
    vec3 c = mix(RGB(0x0a1f2c), SIDE(0x0a4a58, 0x6d1412, 0x17336b), min(at, 1.0));
    c = mix(c, SIDE(0x148a8c, 0xb32a22, 0x2b5aa8), clamp(at - 1.0, 0.0, 1.0));
    c = mix(c, SIDE(0x35d6c0, 0xff6145, 0x6aa6f5), clamp(at - 2.0, 0.0, 1.0));
    c = mix(c, SIDE(0xb6fff0, 0xffc2b0, 0xcfe3ff), clamp(at - 3.0, 0.0, 1.0));
    return mix(c, RGB(0xfffdf2), clamp(at - 4.0, 0.0, 1.0));
}
// The change of that colour by the figure's accent.
vec3 Accent(float grey) {
    vec2 side = vec2(step(0.5, uv1.z), step(0.5, uv1.x) * step(uv1.y, 0.2));
    vec3 low = mix(mix(vec3(0.1, 0.1, -0.06), vec3(0.0, 0.15, -0.06), side.x), vec3(0.14, -0.06, 0.0), side.y);
    vec3 high = mix(mix(vec3(0.0, -0.07, 0.16), vec3(-0.12, -0.14, -0.14), side.x), vec3(0.14, -0.06, 0.0), side.y);
    return (low * max(-uv1.w, 0.0) + high * max(uv1.w, 0.0)) * clamp(min(grey * 5.0 - 1.0, 6.0 - grey * 6.0), 0.0, 1.0);
}
)";

// Here `color` is a packed Look: r is the light plus 1, g the tint switch, b the kind and a the
// alpha. The steps on color.b therefore pick Ghost above 1.5 and Outline up to 0.5. A pure grey
// takes its colour from the ramp, and a pixel whose channels differ by 1/16 or more keeps the
// drawn one. The picture's colours are divided by their alpha first, with a lower limit against
// division by zero, and the result is multiplied by alpha again.
constexpr std::string_view billboard = R"(
void main() {
    vec4 texel = Picture(uv);
    vec3 drawn = texel.rgb / max(texel.a, 0.004);
    float high = max(drawn.r, max(drawn.g, drawn.b)), low = min(drawn.r, min(drawn.g, drawn.b));
    vec3 c = mix(clamp(Ramp(high) + Accent(high) * color.g, 0.0, 1.0), drawn, min((high - low) * 16.0, 1.0));

    // Light doesn't affect dark outlines. On a ghost, only the face is lightened and made less transparent.
    float ghost = step(1.5, color.b), face = clamp(high * 10.0 - 4.8, 0.0, 1.0);
    float lit = mix(clamp(high * 6.0 - 1.0, 0.0, 1.0), face, ghost);
    vec3 shift = clamp(uv2.rgb * (2.0 * color.g), -1.0, 1.0);
    c = c * (1.0 + min(shift, 0.0)) + (1.0 - c) * max(shift, 0.0) * lit;
    float light = color.r - 1.0;
    c = mix(c, mix(RGB(0x33505c), vec3(1.0), step(0.0, light)), abs(light) * lit);
    float alpha = min((1.0 + uv2.a) * (1.0 + ghost * (0.2 + 1.07 * face)), 1.0) * texel.a * color.a;

    float outline = step(color.b, 0.5);
    pixel = vec4(mix(c, uv3.rgb, outline), 1.0) * (alpha * mix(1.0, uv3.a, outline));
}
)";

}  // namespace

const MaterialPtr& FigureMaterial() {
    static const MaterialPtr material = [] {
        // The shader must be registered before the material is requested by its name. The static
        // variable makes this happen once, on the first call.
        RegisterWorldShader("Sprites/Billboard", {FigureShader::WithRamp(billboard)});
        return Material::Shared("Sprites/Billboard");
    }();
    return material;
}

std::string FigureShader::WithRamp(std::string_view fragment) {
    // The ramp comes first because a shader function has to be declared before it is called.
    return std::string(rampSource) + std::string(fragment);
}

void FigureShader::SetTeamColor(Renderer& renderer, Color playerColor, float accent) {
    // The shader derives the side from these values: a blue of 0.5 or less selects the foe's
    // colours, and a red of 0.5 or less with a green of at least 0.8 selects the ally's, which
    // take precedence. White is stored as zeros and gives the local side.
    renderer.SetValue(teamColorSlot, {1 - playerColor.r, 1 - playerColor.g, 1 - playerColor.b, accent});
}

void FigureShader::SetColor(Renderer& renderer, Color color) {
    // White is stored as 0.5 in each colour channel, which the shader doubles to 1, a full
    // lightening. The neutral colour is stored as zeros.
    renderer.SetValue(colorSlot, {color.r - neutral.r, color.g - neutral.g, color.b - neutral.b, color.a - neutral.a});
}

Color FigureShader::GetColor(const Renderer& renderer) {
    const Vec4& value = renderer.GetValue(colorSlot);
    return {value[0] + neutral.r, value[1] + neutral.g, value[2] + neutral.b, value[3] + neutral.a};
}

void FigureShader::SetOutlineColor(Renderer& renderer, Color color) {
    // Stored unchanged, because zeros already mean noOutline: the shader multiplies the outline's
    // alpha by this one.
    renderer.SetValue(outlineColorSlot, {color.r, color.g, color.b, color.a});
}

Color FigureShader::GetOutlineColor(const Renderer& renderer) {
    const Vec4& value = renderer.GetValue(outlineColorSlot);
    return {value[0], value[1], value[2], value[3]};
}

}  // namespace Korrund
