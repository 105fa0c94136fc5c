/*
 * Applies the combined alpha of the canvas groups above the object to its renderers.
 * ParentChanged() collects the groups, and LateUpdate() multiplies their alphas each frame,
 * calling SetAlpha() when the product differs from the last one.
 */
#include "Corvane.Runtime/ui/pools/SimplePoolableUIScreenSpaceObject.h"

#include "Engine/Canvas.h"
#include "Engine/Drawing/Renderer.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

std::vector<Ref<Renderer>>& SimplePoolableUIScreenSpaceObject::Renderers() {
    // Only renderers active at the first successful search are kept; one switched on later is left
    // out.
    if (renderers_.empty())
        for (Renderer* renderer : Object().GetAllInChildren<Renderer>())
            if (renderer->Object().IsActive()) renderers_.push_back(renderer);
    return renderers_;
}

void SimplePoolableUIScreenSpaceObject::SetAlpha(float alpha) {
    for (const Ref<Renderer>& renderer : Renderers()) {
        if (!renderer) continue;
        if (auto* sprite = dynamic_cast<SpriteRenderer*>(renderer.Get()))
            sprite->SetColor(sprite->GetColor().WithAlpha(alpha));
        // A renderer that isn't a sprite doesn't fade: it stays fully visible until the alpha
        // reaches 0.
        renderer->SetHidden(alpha <= 0);
    }
}

void SimplePoolableUIScreenSpaceObject::SetRenderingDepth(int depth) {
    // All renderers get the same order, whatever order they had among each other.
    for (const Ref<Renderer>& renderer : Renderers())
        if (renderer) renderer->SetSortingOrder(depth);
}

void SimplePoolableUIScreenSpaceObject::ParentChanged() {
    canvasGroups_.clear();
    for (const SceneObject* at = &Object(); at; at = at->Parent())
        if (CanvasGroup* group = at->Get<CanvasGroup>()) canvasGroups_.push_back(group);
}

void SimplePoolableUIScreenSpaceObject::LateUpdate() {
    SimplePoolableObject::LateUpdate();
    // Without groups nothing is applied, so an alpha given through SetAlpha() stands.
    if (canvasGroups_.empty()) return;
    float alpha = 1;
    for (const Ref<CanvasGroup>& group : canvasGroups_)
        if (group) alpha *= group->alpha;
    if (alpha == lastValue_) return;
    SetAlpha(alpha);
    lastValue_ = alpha;
}

ELEMENT(SimplePoolableUIScreenSpaceObject);

}  // namespace Corvane
