// Draws the ground of an arena and the water around it in one call.

#include "Engine/Drawing/Pictures.h"
#include "Engine/Drawing/Renderer.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

namespace {

// uv1: size of the floor as a factor of its picture, whose edges continue beyond it; then the time. Where the picture
// has water, its alpha is 0.75 instead of 1. Glints drift there along the flow map, in two layers that fade in turn,
// because each has to start over from time to time.
[[maybe_unused]] const bool hasFloorShader =
    (RegisterWorldShader(
         "ArenaFloor", {.fragment = R"(
uniform sampler2D _ShadowTex, _FlowTex;
uniform vec4 _Color;
vec3 Chance(vec2 cell) {
    vec3 mixed = fract(cell.xyx * vec3(0.1031, 0.103, 0.0973));
    mixed += dot(mixed, mixed.yxz + 33.33);
    return fract((mixed.xxy + mixed.yzz) * mixed.zyx);
}
float Glints(vec2 flow, float time) {
    const vec2 room = vec2(2.4, 0.55);  // space for one glint, in world units
    float part = fract(time);
    vec2 at = (world.xz - flow * (part - 0.5) * 1.8) / room + floor(time) * vec2(3.3, 7.4);
    at.x += floor(at.y) * 0.37;
    vec3 chance = Chance(floor(at));
    vec2 away = abs(fract(at) - 0.5 - (chance.xy - 0.5) * vec2(0.4, 0.6)) * room;
    away.x = max(away.x - 0.1 - 0.42 * chance.y, 0.0);
    return clamp((0.058 - length(away)) * 45.0, 0.0, 1.0) * max(chance.z * 1.6 - 0.6, 0.0) * (1.0 - abs(2.0 * part - 1.0));
}
void main() {
    vec4 ground = texture(_MainTex, uv);
    vec3 lit = ground.rgb / ground.a;
    if (ground.a < 0.97) {
        vec2 flow = textureLod(_FlowTex, 1.0 - uv, 0.0).rg * 2.0 - 1.0;
        float glint = max(Glints(flow, uv1.z), Glints(flow, uv1.z + 20.5));
        lit = mix(lit, vec3(0.93, 1.0, 0.92), glint * (1.0 - ground.a) * (0.7 + 2.4 * lit.g));
    }
    pixel = vec4(lit * (1.0 - texture(_ShadowTex, screen).r * _Color.rgb), 1.0);
}
)",
                        .vertex = "void Move(inout vec3 world, inout vec4 color) { uv = (uv - 0.5) * uv1.xy + 0.5; }"}),
     true);

// Its picture and its flow map are separate textures of the same area.
class ArenaFloor : public SpriteRenderer {
public:
    SpritePtr flow;

    void Created() {
        SetMaterial(Material::Shared("ArenaFloor"));
        if (flow) OwnMaterial().Set("_FlowTex", flow->texture);
    }
    void Update() {
        if (!GetSprite()) return;
        constexpr double secondsOfAGlint = 3.2, rounds = 64;
        const Vec2 picture = GetSprite()->size / GetSprite()->pixelsPerUnit;
        const auto time = static_cast<float>(std::fmod(Clock::Time() / secondsOfAGlint, rounds));
        SetValue(0, {Area().width / picture.x, Area().height / picture.y, time, 0});
    }
};

}  // namespace

ELEMENT(ArenaFloor).Like("SpriteRenderer").Value("flow", [](ArenaFloor& floor, const std::string& name) {
    floor.flow = Pictures::Find(name);
});

}  // namespace Korrund
