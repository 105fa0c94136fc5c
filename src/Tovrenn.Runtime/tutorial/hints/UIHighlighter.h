#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/ImageEffects.h"
#include "Corvane.Runtime/ui/ViewElement.h"

namespace Korrund {

// The guide's finger. It stays on the middle of an element in any view, is drawn just above that view, and is visible
// while the element is and takes input. It accepts none itself. The element may be destroyed at any time.
class UIHighlighter : public AnimatorView {
public:
    Ref<Canvas> finger;
    Maybe<InvertImage> mask;  // stays as the scene defines it
    PARTS(finger, mask)

    void Highlight(SceneObject& target);
    void StopHighlight();
    void Hide() override {}  // does nothing: the finger may point into the view that hides all others

    bool IsPointing() const { return IsOpened() && pointed_ && pointed_->IsActive(); }
    SceneObject* GetPointed() const { return pointed_.Get(); }  // null when there is none, or it was destroyed
    Vec2 GetFingerPosition() const;                             // screen pixels

private:
    void OnCreated() override;
    void Follow();

    Ref<SceneObject> pointed_;
    Subscription following_;
};
VIEW(UIHighlighter);

}  // namespace Korrund
