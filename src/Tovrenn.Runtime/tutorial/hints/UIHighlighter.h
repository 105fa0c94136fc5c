#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/ImageEffects.h"
#include "Corvane.Runtime/ui/ViewElement.h"

namespace Korrund {

// The guide's finger. It stays on the middle of an element in any view, is drawn just above that view, and is visible
// while the element is. It accepts no input. The element may be destroyed at any time.
class UIHighlighter : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Canvas> finger;
    Corvane::Maybe<Corvane::InvertImage> mask;  // stays as the scene defines it
    PARTS(finger, mask)

    void Highlight(Corvane::SceneObject& target);
    void StopHighlight();
    void Hide() override {}  // does nothing: the finger may point into the view that hides all others

    bool IsPointing() const { return IsOpened() && pointed_ && pointed_->IsActive(); }
    Corvane::SceneObject* GetPointed() const { return pointed_.Get(); }  // null when there is none, or it was destroyed
    Corvane::Vec2 GetFingerPosition() const;                             // screen pixels

private:
    void OnCreated() override;
    void Follow();

    Corvane::Ref<Corvane::SceneObject> pointed_;
    Corvane::Subscription following_;
};
VIEW(UIHighlighter);

}  // namespace Korrund
