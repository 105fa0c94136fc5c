#include "Tovrenn.Runtime/tutorial/hints/UIHighlighter.h"

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Engine.h"
#include "Engine/ScreenPoint.h"
#include "Tovrenn.Runtime/tutorial/hints/Finger.h"
#include "Tovrenn.Runtime/ui/layout/ScreenFit.h"

namespace Korrund {

namespace {

// The canvas's own order may not have been updated yet, so an offset is added to the parent's order.
int OrderOf(const Canvas& canvas) {
    const auto* offset = canvas.Object().Get<OffsetSortingOrder>();
    return offset && canvas.Parent() ? canvas.Parent()->Order() + offset->offset : canvas.Order();
}

}  // namespace

void UIHighlighter::OnCreated() {
    allowBackButton = false;
    finger->Object().SetActive(false);
}

void UIHighlighter::Highlight(SceneObject& target) {
    pointed_ = &target;
    following_ = Engine::BeforeDrawing().Connect([this] { Follow(); });  // after the layout has been updated
    Follow();
}

void UIHighlighter::StopHighlight() {
    pointed_ = nullptr;
    following_.End();
    if (finger) finger->Object().SetActive(false);
}

void UIHighlighter::Follow() {
    if (!finger) return;
    Canvas* canvas = pointed_ && pointed_->IsActive() ? pointed_->GetInParents<Canvas>() : nullptr;
    // While a dialog lies above the element, the finger would lie below it.
    const bool isFree = canvas && CanvasGroup::Of(*pointed_).alpha > 0 && CanvasGroup::Of(*pointed_).interactable;
    finger->Object().SetActive(isFree);
    if (!isFree) return;
    const Transform& place = pointed_->Place();
    PlaceFinger(finger->Object(), ElementToScreen(place, place.GetRect().Center(), canvas->EventCamera()));
    finger->overrideSorting = true;
    finger->sortingOrder = OrderOf(*canvas) + 6;
}

Vec2 UIHighlighter::GetFingerPosition() const {
    return Utilities::GetScreenPosition(finger->Object());
}

FAKE_PRESENTER(UIHighlighter, [](UIHighlighter& view) { view.Highlight(view.Object()); })

}  // namespace Korrund
