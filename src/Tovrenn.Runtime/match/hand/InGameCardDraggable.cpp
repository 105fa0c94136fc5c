/*
 * Shrinks and fades a hand card while it is dragged towards the grid, and puts it back afterwards.
 * The start of a drag stores scale, pivot and press height; LateUpdate derives size and opacity
 * from them, and OnRestore undoes the changes. Entering and leaving the field is passed on through
 * the signals of the InGameCard on the same object.
 */
#include "Tovrenn.Runtime/match/hand/InGameCardDraggable.h"

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Engine/Camera.h"
#include "Engine/Canvas.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/ScreenPoint.h"
#include "Tovrenn.Runtime/match/hand/InGameCard.h"

namespace Korrund {

InGameCard& InGameCardDraggable::Card() const {
    return *Object().Get<InGameCard>();
}

void InGameCardDraggable::OnEnterPlayfield() {
    // After Cancel the finger may still be down over the field; this keeps the card from entering
    // again before the next press.
    if (isTakenBack_) return;
    isOnField_ = true;
    Card().onEnterPlayfield();
}

void InGameCardDraggable::OnExitPlayfield() {
    // The exit is reported only after an entry, so Cancel may call this wherever the card is.
    if (std::exchange(isOnField_, false)) Card().onExitPlayfield();
}

// Moves the pivot under the finger, so that the card shrinks towards it.
void InGameCardDraggable::OnInitDragging(PointerEvent& event) {
    Transform& place = Object().Place();
    isAway_ = true;
    isTakenBack_ = false;
    initialY_ = event.pressPosition.y;
    fingerY_ = event.position.y;
    initialScale_ = place.LocalScale();
    originalPivot_ = place.Pivot();
    const Vec2 offset = ScreenToElement(place, event.pressPosition, event.pressHit.camera.Get()).value_or(Vec2());
    // Taken before the pivot changes, because local coordinates are relative to the pivot.
    const Vec3 underFinger = place.ToWorld({offset.x, offset.y, 0});
    const Rect area = place.GetRect();
    place.SetPivot({(offset.x - area.x) / area.width, (offset.y - area.y) / area.height});
    place.SetPosition(underFinger);
    Draggable::OnInitDragging(event);
    UpdateTransform();
}

void InGameCardDraggable::OnDragging(PointerEvent& event) {
    fingerY_ = event.position.y;
    Card().OnDragged();
}

void InGameCardDraggable::UpdateTransform() {
    if (!isAway_) return;
    const float gone = std::max(gridFoot ? gridFoot() : 0, initialY_);
    const float y = IsDragging() ? fingerY_ : Utilities::GetScreenPosition(Object()).y;
    // With a press at 100 and the grid foot at 500, a finger at 200 leaves (200 - 500) / (100 -
    // 500) = 0.75. The first case avoids a division by zero.
    const float left = gone == initialY_ ? 0 : std::clamp((y - gone) / (initialY_ - gone), 0.0f, 1.0f);
    canvasGroup_->alpha = left;
    Object().Place().SetLocalScale(initialScale_ * left);
}

void InGameCardDraggable::OnRestore() {
    if (!std::exchange(isAway_, false)) return;  // a card that was played by a click hasn't moved
    Transform& place = Object().Place();
    place.SetLocalScale(initialScale_);  // restored first: at scale 0 the position can't be computed
    Draggable::OnRestore();
    place.SetPivot(originalPivot_);
    place.SetLocalPosition({});
    canvasGroup_->alpha = 1;
}

void InGameCardDraggable::Cancel() {
    // Must be read before the next line ends the drag.
    isTakenBack_ = IsDragging();
    SetIsDragging(false);
    OnExitPlayfield();
    OnRestore();
}

void InGameCardDraggable::Accept() {
    Draggable::Accept();
    Card().SetFull(false);
    Card().Hide();
    Card().Lock();
}

ELEMENT(InGameCardDraggable).Like("Draggable");

}  // namespace Korrund
