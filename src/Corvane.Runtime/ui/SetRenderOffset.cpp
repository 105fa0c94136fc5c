/*
 * Keeps renderers in step with the sorting order of the canvas above them. Collect caches the
 * canvas and the renderers, and Refresh applies the order again before each drawing.
 */
#include "Corvane.Runtime/ui/SetRenderOffset.h"

#include "Engine/Drawing/Renderer.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void SetRenderOffset::Enabled() {
    Collect();
    beforeDrawing_ = Engine::BeforeDrawing().Connect([this] { Refresh(); });
}

void SetRenderOffset::ParentChanged() {
    if (IsActive()) Collect();
}

void SetRenderOffset::Collect() {
    canvas_ = Object().GetInParents<Canvas>();
    renderers_.clear();
    // Renderers added below later are picked up at the next Collect.
    for (Renderer* renderer : Object().GetAllInChildren<Renderer>()) renderers_.push_back(renderer);
    Refresh();
}

void SetRenderOffset::Refresh() {
    if (!canvas_) return;
    // An order of 40 with an offset of 1 gives 41.
    const int order = canvas_->Order() + offset;
    for (const Ref<Renderer>& renderer : renderers_)
        if (renderer) renderer->SetSortingOrder(order);
}

ELEMENT(SetRenderOffset).Value("offset", &SetRenderOffset::offset);

}  // namespace Corvane
