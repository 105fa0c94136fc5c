#include "Corvane.Runtime/ui/CloseTap.h"

#include "Corvane.Runtime/ui/BaseView.h"
#include "Engine/Input/PointerEvent.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void CloseTap::OnPointerDown(PointerEvent& event) {
    auto* view = Object().Get<BaseView>();
    if (!view || !event.hit.object) return;
    // An element as large as the view is its background; smaller ones are its content.
    const Vec2 whole = Object().Place().GetRect().Size(), hit = event.hit.object->Place().GetRect().Size();
    if (hit.x >= whole.x && hit.y >= whole.y) view->Back();
}

ELEMENT(CloseTap);

}  // namespace Corvane
