/*
 * Turns the "state=shader" text into one material for each state and, on entering a state, gives
 * its material to the drawables among the object's own components; children keep theirs.
 */
#include "Corvane.Runtime/ui/behaviours/MaterialBehaviour.h"

#include "Engine/Drawing/Drawable.h"
#include "Engine/SceneFile/Element.h"
#include "base/Error.h"

namespace Corvane {

void MaterialBehaviour::Set(const MaterialPtr& material) const {
    for (const auto& component : Object().Components())
        if (auto* drawable = dynamic_cast<Drawable*>(component.get())) drawable->SetMaterial(material);
}

ELEMENT(MaterialBehaviour)
    .Like("StateBehaviour")
    .Value("shaders", [](MaterialBehaviour& behaviour, const std::string& text) {
        const auto make = [](std::string_view shader) { return std::make_shared<Material>(std::string(shader)); };
        // Text that can't be read stops with an error instead of leaving states without a
        // material.
        if (!ReadConfig(text, behaviour.configuration, make)) throw Error("write state=shader for each state");
    });

}  // namespace Corvane
