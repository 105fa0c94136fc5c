// The shader "Effect", which all effects share. It multiplies a picture by its colour, and then replaces pure greys by
// the side's colour, as on figures.

#include "Engine/Drawing/Material.h"
#include "Tovrenn.Match/arena/units/FigureShader.h"

namespace Korrund {
namespace {

constexpr std::string_view effectMain = R"(
void main() {
    vec4 texel = Picture(uv);
    vec3 drawn = min(texel.rgb / max(texel.a, 0.004) * color.rgb, 1.0);
    float high = max(drawn.r, max(drawn.g, drawn.b)), low = min(drawn.r, min(drawn.g, drawn.b));
    pixel = vec4(mix(Ramp(high), drawn, min((high - low) * 16.0, 1.0)), 1.0) * (texel.a * color.a);
}
)";

[[maybe_unused]] const bool hasEffectShader =
    (RegisterWorldShader("Effect", {FigureShader::WithRamp(effectMain)}), true);

}  // namespace
}  // namespace Korrund
