/*
 * Shows and hides an item through its canvas group or, if it has none, its canvas, looking both up
 * once on the first activation.
 */
#include "Corvane.Runtime/ui/pools/SimplePoolableUIObject.h"

#include "Engine/SceneFile/Element.h"

namespace Corvane {

void SimplePoolableUIObject::Init() {
    canvas_ = Object().Get<Canvas>();
    group_ = Object().Get<CanvasGroup>();
}

void SimplePoolableUIObject::OnActivate() {
    SimplePoolableObject::OnActivate();  // an item that was made in advance is still inactive
    if (!std::exchange(init_, true)) Init();
    Show();
}

void SimplePoolableUIObject::OnDeactivate() {
    // The base version isn't called, since it would switch the object off.
    if (!IsDestroyed()) Hide();
}

void SimplePoolableUIObject::SetShown(bool shown) {
    if (group_) {
        group_->alpha = shown ? 1 : 0;
        group_->blocksRaycasts = shown;
    } else if (canvas_) {
        canvas_->SetEnabled(shown);
    }
}

ELEMENT(SimplePoolableUIObject);

}  // namespace Corvane
