/*
 * Carries an element with one pointer and returns it to its place afterwards. The start of a drag
 * stores the parent, the sibling index, the place and the offset to the finger, and each move
 * keeps that offset. If no receiver has called Accept() by the end, restorePos_ is set and
 * Update() glides the element back until OnRestore() puts everything in order. An accepted element
 * skips the glide and is restored at once.
 */
#include "Corvane.Runtime/ui/pointer/Draggable.h"

#include <algorithm>

#include "Engine/Engine.h"
#include "Engine/Input/Pointers.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/ScreenPoint.h"

namespace Corvane {
namespace {

// A rest of (3, 0, 0) gives 9 and snaps; (3, 2, 0) gives 13 and glides on.
constexpr float nearEnough = 10;  // squared distance at which it snaps into its place

}  // namespace

Vec3 Draggable::ToWorld(const PointerEvent& event, Vec2 screen) {
    const Vec3 point{screen.x, screen.y, 0};
    // Without a camera, screen coordinates serve as world coordinates.
    return event.pressHit.camera ? event.pressHit.camera->ScreenToWorldPoint(point) : point;
}

void Draggable::Created() {
    canvasGroup_ = Object().Get<CanvasGroup>();
}

void Draggable::OnPossibleDrag(PointerEvent& event) {
    // Matters only during a glide, when the element will jump home before the drag starts. The
    // press is kept as a share of its size: with x from -50 and a width of 100, a press at 25 is
    // 0.75.
    pressed_.reset();
    if (!restorePos_) return;
    const Transform& place = Object().Place();
    const Rect area = place.GetRect();
    if (const auto point = ScreenToElement(place, event.pressPosition, event.pressHit.camera.Get()))
        pressed_ = {event.pressPosition, {(point->x - area.x) / area.width, (point->y - area.y) / area.height}};
}

void Draggable::OnBeginDrag(PointerEvent& event) {
    if (isDragging_) return;  // another finger drags it already
    isDragging_ = true;
    activePointerId_ = event.pointer;
    InitDragging(event);
}

void Draggable::InitDragging(PointerEvent& event) {
    // Ends a glide first; otherwise OnInitDragging() would record the drag space and a place on
    // the way as the element's home.
    if (restorePos_) OnRestore();
    // Equal screen positions show that the stored press belongs to this drag. Moving pressPosition
    // along with the element keeps the grabbed spot under the finger.
    if (pressed_ && pressed_->screen == event.pressPosition) {  // as if it had been pressed in its place
        const Rect area = Object().Place().GetRect();
        const Vec2 point{area.x + pressed_->share.x * area.width, area.y + pressed_->share.y * area.height};
        event.pressPosition = ElementToScreen(Object().Place(), point, event.pressHit.camera.Get());
    }
    // Lets the pointer through, so that receivers below are hit.
    if (canvasGroup_) canvasGroup_->blocksRaycasts = false;
    OnInitDragging(event);
}

void Draggable::OnInitDragging(PointerEvent& event) {
    accepted_ = false;
    // Index and parent must be read before the change of parent below.
    sibling_ = Object().SiblingIndex();
    originalSpace_ = Object().Parent();
    // With the finger at 120 and the element at 100 the offset is 20, so a finger at 150 puts the
    // element at 130.
    initOffset_ = ToWorld(event, event.pressPosition) - Object().Place().Position();
    if (dragSpace) {
        Object().SetParentKeepingPlace(dragSpace.Get());
        initPos_ = dragSpace->Place().ToLocal(Object().Place().Position());
    } else {
        initPos_ = Object().Place().LocalPosition();
    }
    onDragAccepted();
}

void Draggable::OnDrag(PointerEvent& event) {
    if (!isDragging_ || event.pointer != activePointerId_) return;
    Object().Place().SetPosition(ToWorld(event, event.position) - initOffset_);
    OnDragging(event);
}

void Draggable::OnEndDrag(PointerEvent& event) {
    if (!isDragging_ || event.pointer != activePointerId_) return;
    // Starts the glide that Update() carries out, unless Accept() came first.
    if (!restorePos_) restorePos_ = !accepted_;
    if (canvasGroup_) canvasGroup_->blocksRaycasts = true;  // it can be picked up again while it glides back
    // The hook runs while IsDragging() is still true.
    OnEndDragging(event);
    isDragging_ = false;
}

void Draggable::Accept() {
    accepted_ = true;
    // Listeners run before OnRestore(), so they still find the element where it was dropped.
    onDropValidated();
    OnRestore();
}

void Draggable::Update() {
    if (restorePos_) GlideBack();
    if (!DROP_INVALID || !isDragging_ || Pointers::IsPressed(activePointerId_)) return;
    PointerEvent end;  // the finger was lifted without an event
    end.pointer = activePointerId_;
    end.dragging = true;
    OnEndDrag(end);
}

void Draggable::GlideBack() {
    // Covers a share of what remains, so it slows down: speed 10 and a frame of 0.016 s give 16%.
    // The clamp stops a long frame from overshooting.
    const Vec3 at = Object().Place().LocalPosition(), way = initPos_ - at;
    if (way.x * way.x + way.y * way.y + way.z * way.z < nearEnough)
        OnRestore();
    else
        Object().Place().SetLocalPosition(at + way * std::clamp(restoreSpeed * Clock::DeltaTime(), 0.0f, 1.0f));
}

void Draggable::OnRestore() {
    if (canvasGroup_) canvasGroup_->blocksRaycasts = true;
    // Order matters: initPos_ is in drag space coordinates, so it is set before the parent changes
    // back, and the sibling index counts only among the original parent's children.
    Object().Place().SetLocalPosition(initPos_);
    if (dragSpace && originalSpace_) Object().SetParentKeepingPlace(originalSpace_.Get());
    Object().SetSiblingIndex(sibling_);
    restorePos_ = false;
}

ELEMENT(Draggable)
    .Value("dragSpace", &Draggable::dragSpace)
    .Value("restoreSpeed", &Draggable::restoreSpeed)
    .Value("onDropValidated", SceneEvent::Setter(&Draggable::onDropValidated))
    .Value("onDragAccepted", SceneEvent::Setter(&Draggable::onDragAccepted));

}  // namespace Corvane
