#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/ImageEffects.h"
#include "Corvane.Runtime/ui/ViewElement.h"

namespace Korrund {

// The finger of the guide. It stays on the middle of an element of any view, is drawn just above that view, and is seen
// as long as the element is. It takes no taps, and since it only follows the element, it outlives it.
class UIHighlighter : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Canvas> finger;
    Corvane::Maybe<Corvane::InvertImage> mask;  // as the scene has it
    PARTS(finger, mask)

    void Highlight(Corvane::SceneObject& target);
    void StopHighlight();
    void Hide() override {}  // it may point into the view that hides all others

    bool IsPointing() const { return IsOpened() && pointed_ && pointed_->IsActive(); }
    Corvane::SceneObject* GetPointed() const { return pointed_.Get(); }  // null when there is none, or it has gone
    Corvane::Vec2 GetFingerPosition() const;                             // screen pixels

private:
    void OnCreated() override;
    void Follow();

    Corvane::Ref<Corvane::SceneObject> pointed_;
    Corvane::Subscription following_;
};
VIEW(UIHighlighter);

}  // namespace Korrund
