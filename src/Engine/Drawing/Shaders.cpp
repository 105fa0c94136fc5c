/*
 * Puts together the GLSL sources of the shaders from pieces of text. Vertex joins the head, the
 * inputs and a main function for the kind of vertex; Fragment joins the head, the defines, the
 * common declarations and a body found by name. The bodies live in one map, which the Register
 * functions extend. The pieces rely on each other's names and on their order, so a renamed
 * variable must change in all of them.
 */
#include "Engine/Drawing/Shaders.h"

#include <map>

#include "Engine/Drawing/Material.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

// High precision throughout: software renderers are four times slower with less.
constexpr std::string_view head = R"(#version 300 es
precision highp float;
precision highp int;
)";

// Inputs shared by all kinds but World. _Space holds a factor and an offset that lead to clip
// space: for an area of 800 by 600, a factor of (2/800, 2/600) and an offset of (-1, -1) send the
// point (400, 300) to the middle, (0, 0).
constexpr std::string_view place = R"(
layout(location = 0) in vec2 point;
layout(location = 1) in vec2 corner;
layout(location = 2) in vec4 color;
uniform vec4 _Space;
void Place() { gl_Position = vec4(point * _Space.xy + _Space.zw, 0.0, 1.0); }
)";

// The colour is multiplied by its alpha here, so fragments work with premultiplied colours: (1,
// 0.5, 0, 0.5) becomes (0.5, 0.25, 0, 0.5).
constexpr std::string_view pictureVertex = R"(
out vec2 uv;
out vec4 tint;
void main() {
    Place();
    uv = corner;
    tint = vec4(color.rgb * color.a, color.a);
}
)";

// Passes three more vectors on to the fragments, blended across the triangle. The fragment side
// declares them only under WIDE.
constexpr std::string_view wideVertex = R"(
layout(location = 3) in vec4 corner1;
layout(location = 4) in vec4 corner2;
layout(location = 5) in vec4 corner3;
out vec2 uv;
out vec4 uv1, uv2, uv3, tint;
void main() {
    Place();
    uv = corner, uv1 = corner1, uv2 = corner2, uv3 = corner3;
    tint = vec4(color.rgb * color.a, color.a);
}
)";

// Takes the place of `place` for world vertices; both use locations 0 to 2, so a source can
// contain only one of them. The values and the page are flat: a page number blended between
// corners would pick a wrong texture.
constexpr std::string_view worldGiven = R"(
layout(location = 0) in vec3 point;
layout(location = 1) in vec2 corner;
layout(location = 2) in vec4 paint;
layout(location = 3) in vec4 value1;
layout(location = 4) in vec4 value2;
layout(location = 5) in vec4 value3;
layout(location = 6) in float texturePage;
uniform vec4 _Space;
uniform mat4 _WorldToPixels;
out vec2 uv, screen;
out vec3 world;
out vec4 tint, color;
flat out vec4 uv1, uv2, uv3;
flat out float page;
)";

// worldVertex calls Move in any case, so a shader without a vertex part of its own gets this empty
// one.
constexpr std::string_view stillVertex = "void Move(inout vec3 world, inout vec4 color) {}";

// Move comes before the tint and the position are worked out, so a shader can change both the
// place and the colour. `screen` runs from 0 to 1 across the target.
constexpr std::string_view worldVertex = R"(
void main() {
    uv = corner, uv1 = value1, uv2 = value2, uv3 = value3, page = texturePage;
    world = point, color = paint;
    Move(world, color);
    tint = vec4(color.rgb * color.a, color.a);
    gl_Position = vec4((_WorldToPixels * vec4(world, 1.0)).xy * _Space.xy + _Space.zw, 0.0, 1.0);
    screen = gl_Position.xy * 0.5 + 0.5;
}
)";

// The body for pictures without a shader of their own. It needs Picture, uv, tint and pixel from
// `given`.
constexpr std::string_view pictureFragment = "void main() { pixel = Picture(uv) * tint; }";

constexpr std::string_view glyphVertex = R"(
layout(location = 3) in vec2 edge;
out vec2 uv;
out vec2 sharp;
out vec4 tint;
void main() {
    Place();
    uv = corner;
    sharp = vec2(edge.x, (edge.y - 0.5) * edge.x + 0.5);
    tint = vec4(color.rgb * color.a, color.a);
}
)";

// Complete in itself: it is used without `given`, so it declares its own inputs and output. Only
// the red channel of the texture counts.
constexpr std::string_view glyphFragment = R"(
in vec2 uv;
in vec2 sharp;
in vec4 tint;
uniform sampler2D _MainTex;
out vec4 pixel;
void main() { pixel = tint * clamp(texture(_MainTex, uv).r * sharp.x + sharp.y, 0.0, 1.0); }
)";

// Lengths go to the fragments in pixels, so that an edge is always one pixel soft.
constexpr std::string_view plateVertex = R"(
layout(location = 3) in vec4 fade;
layout(location = 4) in vec4 box;
layout(location = 5) in vec4 edges;
layout(location = 6) in vec4 around;
layout(location = 7) in vec4 top;
layout(location = 8) in vec4 bottom;
layout(location = 9) in vec4 rimColor;
layout(location = 10) in vec4 lipColor;
layout(location = 11) in vec4 ringColor;
layout(location = 12) in vec4 outlineColor;
layout(location = 13) in vec4 shadowColor;
out vec3 p;
flat out vec4 size, lines, shade, shine;
flat out vec4 face1, face2, rim, lip, ring, outline, shadow, tint;
vec4 Multiplied(vec4 c) { return vec4(c.rgb * c.a, c.a); }
void main() {
    Place();
    float scale = fade.x;
    p = vec3(corner * scale, dot(corner, fade.yz) + fade.w);
    size = vec4(box.xy * scale, max(box.zw * scale, 1.0));
    lines = vec4(edges.xyz, around.x) * scale;
    shade = vec4(around.y * scale, around.w * scale, 0.0, 8.0 * scale);
    float soft = max(around.z * 0.94 * scale, 0.5);  // half the width of a ramp like a blur's
    shade.z = 0.5 / soft;
    // the gloss: a box in the upper part of the face
    float height = (box.y * 2.0 - edges.y) * 0.46;
    shine = vec4(box.x - 8.0, height * 0.5, box.y - 7.0 - height * 0.5, edges.w) * vec4(vec3(scale), 1.0);
    face1 = Multiplied(top), face2 = Multiplied(bottom);
    rim = Multiplied(rimColor), lip = Multiplied(lipColor), ring = Multiplied(ringColor);
    outline = Multiplied(outlineColor), shadow = Multiplied(shadowColor), tint = Multiplied(color);
}
)";

// Inside turns a distance in pixels into cover: -0.5 gives 1, 0 gives 0.5, 0.5 gives 0. Lip and
// rim are what remains of the box when a copy of it, moved up or down, is taken away. Dividing by
// the cover keeps them off the straight sides: where box and copy both cover 0.5, the band is 1 -
// 0.5 * 2 = 0. Shadow and outline form the ground, and the face with its bands and gloss is laid
// over it last.
constexpr std::string_view plateFragment = R"(
in vec3 p;
flat in vec4 size, lines, shade, shine;
flat in vec4 face1, face2, rim, lip, ring, outline, shadow, tint;
out vec4 pixel;
// Signed distance to the edge of a rounded box; inexact only deep inside, where it isn't used.
float Box(vec2 at, vec2 extent, float radius) {
    return length(max(abs(at) - extent + radius, 0.0)) - radius;
}
float Inside(float distance) { return clamp(0.5 - distance, 0.0, 1.0); }
vec4 Over(vec4 below, vec4 above, float cover) { return below * (1.0 - above.a * cover) + above * cover; }
void main() {
    float radius = p.y > 0.0 ? size.z : size.w;
    float box = Box(p.xy, size.xy, radius);

    // Along a soft edge, the band shows only where it is wider than the moved box.
    float inside = Inside(box);
    float full = 1.0 / max(inside, 0.001);

    vec4 face = mix(face1, face2, clamp(p.z, 0.0, 1.0));
    face = Over(face, lip, max(1.0 - Inside(Box(p.xy - vec2(0.0, lines.y), size.xy, radius)) * full, 0.0));
    face = Over(face, rim, max(1.0 - Inside(Box(p.xy + vec2(0.0, lines.x), size.xy, radius)) * full, 0.0));
    face = Over(face, ring, max(1.0 - Inside(box + lines.z) * full, 0.0));
    vec2 g = vec2(p.x, p.y - shine.z);
    float bend = clamp(g.y > 0.0 ? radius - shade.w : radius * 0.5, 0.0, shine.y);
    float light = shine.w * (0.6 + 0.4 * g.y / shine.y) * Inside(Box(g, shine.xy, bend));
    face = Over(face, vec4(1.0), light);

    float away = Box(p.xy + vec2(0.0, shade.x), size.xy + shade.y, radius + shade.y);
    float dark = clamp(0.5 - away * shade.z, 0.0, 1.0);
    vec4 ground = Over(shadow * (dark * dark * (3.0 - 2.0 * dark)), outline, Inside(box - lines.w));
    pixel = mix(ground, face, inside) * tint;
}
)";

// What comes before a body chosen by name. Plain pictures get zeros for uv1 to uv3, so that a body
// using them still compiles. `page` is a float, hence the limits halfway between whole numbers:
// 2.0 is above 1.5 but not above 2.5 and reads _Page2. More than one page needs WORLD, because
// only there `page` is declared.
constexpr std::string_view given = R"(
in vec2 uv;
in vec4 tint;
#if defined(WIDE)
in vec4 uv1, uv2, uv3;
#elif defined(WORLD)
in vec2 screen;
in vec3 world;
in vec4 color;
flat in vec4 uv1, uv2, uv3;
flat in float page;
#else
const vec4 uv1 = vec4(0.0), uv2 = vec4(0.0), uv3 = vec4(0.0);
#endif
uniform sampler2D _MainTex, _Page1, _Page2, _Page3;
out vec4 pixel;
// Reads the smallest mipmap that is no smaller than the drawn size.
vec4 Picture(vec2 at) {
#if PAGES > 3
    if (page > 2.5) return texture(_Page3, at, -0.5);
#endif
#if PAGES > 2
    if (page > 1.5) return texture(_Page2, at, -0.5);
#endif
#if PAGES > 1
    if (page > 0.5) return texture(_Page1, at, -0.5);
#endif
    return texture(_MainTex, at, -0.5);
}
)";

// Seven samples along one direction. The weights add up to 0.4 + 2 * (0.15 + 0.1 + 0.05) = 1, so
// an even area keeps its brightness.
constexpr std::string_view blur = R"(
uniform vec4 _Offsets;
vec4 Near(float step) { return texture(_MainTex, uv + _Offsets.xy * step) + texture(_MainTex, uv - _Offsets.xy * step); }
void main() {
    pixel = (texture(_MainTex, uv) * 0.4 + Near(1.0) * 0.15 + Near(2.0) * 0.1 + Near(3.0) * 0.05) * tint;
}
)";

// A slanting band of light, where the second coordinates are near their middle.
constexpr std::string_view shine = R"(
void main() {
    pixel = texture(_MainTex, uv) * tint;
    float light = 1.0 - smoothstep(0.0, 0.2, abs(uv1.x + uv1.y * 0.3 - 0.65));
    pixel.rgb = mix(pixel.rgb, vec3(pixel.a), light * 0.6);
}
)";

// The map is built at the first call, so shaders can also be registered while other static objects
// are being set up. The transparent comparison lets a string_view be looked up without making a
// string.
std::map<std::string, WorldShader, std::less<>>& Registered() {
    // "Additive" gives an alpha of 0: with premultiplied blending, what lies below isn't dimmed
    // and the colour is simply added.
    static std::map<std::string, WorldShader, std::less<>> shaders{
        {"Plain", {"void main() { pixel = tint; }"}},  // reading a texture costs half of the time
        {"Additive", {"void main() { pixel = vec4((Picture(uv) * tint).rgb, 0.0); }"}},
        {"Shine", {std::string(shine)}},
        {"Hidden/BlurAndFlares", {std::string(blur)}},
    };
    return shaders;
}

}  // namespace

// Leaves the vertex part empty, so the vertices stay where they are.
void RegisterShader(std::string name, std::string fragment) {
    RegisterWorldShader(std::move(name), {std::move(fragment)});
}

// A name that exists already is replaced. Sources that were handed out before are copies and don't
// change.
void RegisterWorldShader(std::string name, WorldShader shader) {
    Registered()[std::move(name)] = std::move(shader);
}

// A body that names _MainTex itself goes past Picture and would read the first texture for every
// page. This is a plain search of the text, so even a mention in a comment counts. Unknown names
// can take pages, because Fragment gives them the default body.
bool Shaders::TakesPages(std::string_view name) {
    const auto found = Registered().find(name);
    return found == Registered().end() || found->second.fragment.find("_MainTex") == std::string::npos;
}

// The name matters only for world vertices; the other kinds have fixed sources.
std::string Shaders::Vertex(VertexKind kind, std::string_view name) {
    std::string source{head};
    source += kind == VertexKind::World ? worldGiven : place;
    switch (kind) {
        case VertexKind::Picture:
            source += pictureVertex;
            break;
        case VertexKind::Glyph:
            source += glyphVertex;
            break;
        case VertexKind::Plate:
            source += plateVertex;
            break;
        case VertexKind::Wide:
            source += wideVertex;
            break;
        case VertexKind::World: {
            const auto found = Registered().find(name);
            const bool moves = found != Registered().end() && !found->second.vertex.empty();
            source += moves ? std::string_view(found->second.vertex) : stillVertex;
            source += worldVertex;
            break;
        }
    }
    return source;
}

// Glyphs and plates return early: pages, name and keywords have no effect on them.
std::string Shaders::Fragment(VertexKind kind, int pages, std::string_view name,
                              const std::vector<std::string>& keywords) {
    std::string source{head};
    if (kind == VertexKind::Glyph) return source += glyphFragment;
    if (kind == VertexKind::Plate) return source += plateFragment;
    // The defines must stand before `given`, whose conditions test them, and after the head,
    // because #version has to come first.
    for (const std::string& keyword : keywords) source += "#define " + keyword + "\n";
    if (kind == VertexKind::Wide) source += "#define WIDE\n";
    if (kind == VertexKind::World) source += "#define WORLD\n";
    source += "#define PAGES " + std::to_string(pages) + "\n";
    source += given;
    const auto found = Registered().find(name);
    // A registered body brings its own main(). An empty name gets the picture body silently, an
    // unknown one with a warning.
    if (found != Registered().end()) return source += found->second.fragment;
    if (!name.empty()) LOG_WARNING("no shader " + std::string(name));
    return source += pictureFragment;
}

}  // namespace Corvane
