/*
 * Draws flat marks on the ground with shaders that are registered under their names at program
 * start. GroundQuad supplies a square of side 1, and CirclePlacer scales it to a ring's diameter
 * and passes on color, band and rotation. Its setters end in UpdateMaterial(), which also advances
 * the rotation, so the ring turns only as often as that is called.
 */
#include "Tovrenn.Runtime/match/placing/GroundMarks.h"

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

namespace {

// The marks are computed from the distance to their edges, so they are sharp at any size.
constexpr std::string_view markHelpers = R"(
const vec3 ink = vec3(0.04, 0.12, 0.17);
float Inside(float edge) { return clamp(0.5 - edge / max(fwidth(edge), 1e-5), 0.0, 1.0); }
float Box(vec2 p, vec2 reach, float radius) {
    vec2 q = abs(p) - reach + radius;
    return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - radius;
}
vec4 Over(vec4 below, vec3 paint, float cover) { return mix(below, vec4(paint, 1.0), cover); }
)";

// Edges are signed distances, negative inside, which Inside() blends over about one pixel. Colors
// are scaled along with their alpha, as in the 0.2 * line of the free cells. Footprint measures in
// cells, so its borders keep their width at any size. Reach rounds the number of leaves down to a
// whole one, so the pattern closes where the angle wraps around; Ribbon takes its chevrons from
// the world's z, so they don't stretch with the quad.
constexpr std::pair<const char*, const char*> markShaders[] = {
    {"Stripes", R"(
        float stripe = Inside(abs(fract((uv.x - uv.y * 0.727) * 1.5) - 0.5) - 0.25);
        pixel = vec4(mix(vec3(0.37, 0.09, 0.13), vec3(0.54, 0.13, 0.16), stripe), 1.0) * 0.46;)"},
    {"FreeCells", R"(
        float line = Inside(abs(Box(fract(uv) - 0.5, vec2(0.44, 0.425), 0.18)) - 0.026);
        pixel = vec4(1.0, 0.98, 0.88, 1.0) * 0.2 * line;)"},
    // uv1.x: length of a side in cells
    {"Footprint", R"(
        float edge = Box((uv - 0.5) * uv1.x, vec2(uv1.x * 0.5), 0.38);
        pixel = Over(vec4(0.0), ink, Inside(edge));
        pixel = Over(pixel, vec3(1.0, 0.95, 0.69), Inside(edge + 0.06));
        pixel = mix(pixel, vec4(1.0, 0.79, 0.29, 1.0) * 0.82, Inside(edge + 0.19));)"},
    {"OrderRing", R"(
        float r = length(uv - 0.5), edge = min(abs(r - 0.4), r - 0.1);
        pixel = Over(Over(vec4(0.0), ink, Inside(edge - 0.09)), color.rgb, Inside(edge - 0.045));)"},
    // uv1: thickness, softness and radius of the band as fractions of the square; rotation
    {"Reach", R"(
        vec2 p = uv - 0.5;
        float r = length(p), across = (r - uv1.z) / uv1.x;
        float leaves = max(8.0, floor(uv1.z / uv1.x * 1.4));
        float along = (fract((atan(p.y, p.x) / 6.2832 + uv1.w) * leaves) - 0.5) * 6.2832 * uv1.z / uv1.x / leaves;
        float leaf = length(vec2(along * 0.4, across));
        pixel = Over(vec4(0.0), color.rgb, 0.2 * Inside(across));
        pixel = Over(pixel, color.rgb, 0.75 * (1.0 - smoothstep(0.14, 0.16 + uv1.y, abs(across))));
        pixel = Over(pixel, ink, 1.0 - smoothstep(0.34, 0.42, leaf));
        pixel = Over(pixel, vec3(0.71, 1.0, 0.94), 1.0 - smoothstep(0.2, 0.28, leaf)) * color.a;)"},
    // uv1.x: offset of the moving chevrons
    {"Ribbon", R"(
        float side = abs(uv.y - 0.5);
        float chevron = Inside(abs(fract(-world.z * 0.6 + side * 1.2 + uv1.x) - 0.5) - 0.1);
        pixel = Over(vec4(0.79, 0.54, 0.11, 1.0) * 0.55, vec3(1.0, 0.89, 0.49), max(0.7 * chevron, Inside(0.46 - side)));)"},
};

// Initializing this constant runs the registration; the helpers go in front of each body, which
// becomes main().
[[maybe_unused]] const bool markShadersAreKnown = [] {
    for (const auto& [name, body] : markShaders)
        RegisterWorldShader(name, {std::string(markHelpers) + "void main() {" + body + "\n}\n"});
    return true;
}();

}  // namespace

GroundQuad::GroundQuad() {
    // Centered and of side 1, so that the object's scale is its size; u runs along x and v along
    // z.
    SetMesh(std::make_shared<Mesh>(Mesh{{{-0.5f, 0, -0.5f}, {-0.5f, 0, 0.5f}, {0.5f, 0, 0.5f}, {0.5f, 0, -0.5f}},
                                        {{0, 0}, {0, 1}, {1, 1}, {1, 0}},
                                        {},
                                        {0, 1, 2, 0, 2, 3}}));
}

void CirclePlacer::SetRadius(float radius) {
    radius_ = radius;
    UpdateMaterial();
}

void CirclePlacer::SetColor(Color color) {
    color_ = color;
    UpdateMaterial();
}

void CirclePlacer::UpdateMaterial() {
    constexpr double turnsASecond = 12.0 / 360;
    const float width = 2 * radius_;
    Object().Place().SetLocalScale({width, width, width});
    GroundQuad& quad = *Object().Get<GroundQuad>();
    quad.SetColor(color_);
    // Leaves out rings too small for a hole, and with a thickness of 0 or more also a width of 0,
    // by which the next step may divide.
    quad.SetHidden(width <= 2 * thickness);
    if (quad.IsHidden()) return;
    // With adaptCircle the thickness is in world units: 0.2 on a width of 8 becomes 0.025.
    // Otherwise it already is a fraction of the square.
    const float band = adaptCircle ? thickness / width : thickness;
    const auto turned = static_cast<float>(std::fmod(Clock::Time() * turnsASecond, 1));
    // The radius leaves room for the soft edge: a band of 0.025 and a dropoff of 0.4 give 0.485.
    // The order of the values is that of uv1 in the Reach shader.
    quad.SetValue(0, {band, dropoff, 0.5f - band * (dropoff * 0.5f + 1) * 0.5f, turned});
}

ELEMENT(GroundQuad).Like("Renderer");
// UpdateMaterial() needs the quad on the same object. Thickness, dropoff and adaptCircle are plain
// fields, which take effect at its next call.
ELEMENT(CirclePlacer)
    .With<GroundQuad>()
    .Value("thickness", &CirclePlacer::thickness)
    .Value("dropoff", &CirclePlacer::dropoff)
    .Value("adaptCircle", &CirclePlacer::adaptCircle)
    .Value("radius", &CirclePlacer::SetRadius)
    .Value("ringColor", &CirclePlacer::SetColor);

}  // namespace Korrund
