#include "Tovrenn.Runtime/ui/GreyScale.h"

#include "Engine/Drawing/Graphic.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {
namespace {

// Uses the theme's cool grey. Dark tones are lightened, so that a dimmed picture stays recognisable.
[[maybe_unused]] const bool greyScaleShader = (RegisterShader("GreyScale", R"(
void main() {
    vec4 seen = texture(_MainTex, uv) * tint;
    float light = dot(seen.rgb, vec3(0.3, 0.55, 0.15)) / max(seen.a, 0.001);
    pixel = vec4(pow(light, 0.7) * vec3(0.74, 0.84, 0.87), 1.0) * seen.a;
})"),
                                               true);

const ElementAttribute greyAttribute("grey", [](SceneObject& object, std::string_view text) {
    bool grey = false;
    auto* graphic = object.Get<Graphic>();
    if (!graphic || !Corvane::FromText(text, grey)) return false;
    SetGreyScale(*graphic, grey);
    return true;
});

}  // namespace

void SetGreyScale(Drawable& picture, bool grey) {
    picture.SetMaterial(grey ? Material::Shared("GreyScale") : nullptr);
}

}  // namespace Korrund
