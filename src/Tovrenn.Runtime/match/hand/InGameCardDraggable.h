#pragma once

#include "Corvane.Runtime/ui/pointer/Draggable.h"

namespace Korrund {

class InGameCard;

// Dragging a card: it shrinks and fades under the finger. It is invisible when it reaches the grid, where a placer
// replaces it.
class InGameCardDraggable : public Draggable {
public:
    std::function<float()> gridFoot;  // returns the lower edge of the grid in screen pixels

    InGameCard& Card() const;
    bool IsOnField() const { return isOnField_; }
    void OnPressed() { isTakenBack_ = false; }  // not at the start of the drag, which may follow on the field
    void OnEnterPlayfield();
    void OnExitPlayfield();

    void Cancel();           // returns the card to its slot at once, even if the finger is still down
    void Accept() override;  // the slot stays empty until the next card arrives
    void LateUpdate() { UpdateTransform(); }

protected:
    void OnInitDragging(PointerEvent& event) override;
    void OnDragging(PointerEvent& event) override;
    void OnEndDragging(PointerEvent& event) override { fingerY_ = event.position.y; }
    void OnRestore() override;

private:
    void UpdateTransform();

    Vec3 initialScale_{1, 1, 1};
    Vec2 originalPivot_;
    float initialY_ = 0, fingerY_ = 0;  // screen pixels
    bool isTakenBack_ = false;          // set until the next press: the finger may still be moving over the field
    bool isOnField_ = false;
    bool isAway_ = false;  // away from its slot: being dragged, or on its way back
};

}  // namespace Korrund
