#include "Tovrenn.Runtime/ui/SetRenderOffset.h"

#include "Engine/Canvas.h"
#include "Engine/Drawing/Renderer.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

void SetRenderOffset::Enabled() {
    Collect();
    beforeDrawing_ = Corvane::Engine::BeforeDrawing().Connect([this] { UpdateSorting(); });
}

void SetRenderOffset::ParentChanged() {
    if (IsActive()) Collect();
}

void SetRenderOffset::Collect() {
    renderers_.clear();
    for (auto* renderer : Object().GetAllInChildren<Corvane::Renderer>()) renderers_.push_back(renderer);
    parentCanvas_ = Object().GetInParents<Corvane::Canvas>();
    lastOrder_.reset();
    UpdateSorting();
}

void SetRenderOffset::UpdateSorting() {
    if (!parentCanvas_) return;
    const int order = parentCanvas_->Order() + offset;
    if (order == lastOrder_) return;
    lastOrder_ = order;
    for (const auto& renderer : renderers_)
        if (renderer) renderer->SetSortingOrder(order);
}

ELEMENT(SetRenderOffset).Value("offset", &SetRenderOffset::offset);

}  // namespace Korrund
