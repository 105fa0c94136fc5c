#include "Corvane.Runtime/ui/CloseTap.h"

#include "Corvane.Runtime/ui/BaseView.h"
#include "Engine/Input/PointerEvent.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void CloseTap::Created() {
    view_ = Object().Get<BaseView>();
}

void CloseTap::OnPointerDown(PointerEvent& event) {
    if (view_ && event.hit.object == &Object()) view_->Back();
}

ELEMENT(CloseTap);

}  // namespace Corvane
