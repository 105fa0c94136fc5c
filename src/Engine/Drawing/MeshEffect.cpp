/*
 * Lets the active effects of an object rewrite its painted vertices, in the order of its
 * components. The first effect has them widened, later ones continue with its result, and the
 * bounds are measured again at the end.
 */
#include "Engine/Drawing/MeshEffect.h"

#include "Engine/Drawing/Graphic.h"
#include "Engine/SceneObject.h"

namespace Corvane {

void MeshEffect::Rebuild() {
    if (Graphic* graphic = Object().Get<Graphic>()) graphic->Repaint();
}

void MeshEffect::Apply(const SceneObject& object, Painting& painting) {
    std::span<WideVertex> vertices;
    for (const auto& component : object.Components()) {
        if (component->Class().drawable || !component->IsActive()) continue;
        auto* effect = dynamic_cast<MeshEffect*>(component.get());
        if (!effect) continue;
        if (vertices.empty()) vertices = painting.Widen();
        effect->ModifyMesh(vertices);
    }
    if (!vertices.empty()) painting.MeasureAgain();
}

}  // namespace Corvane
