#include "Corvane.Runtime/ui/pointer/Draggable.h"

#include <algorithm>

#include "Engine/Engine.h"
#include "Engine/Input/Pointers.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {
namespace {

constexpr float nearEnough = 10;  // squared distance at which it snaps into its place

}  // namespace

Vec3 Draggable::ToWorld(const PointerEvent& event, Vec2 screen) {
    const Vec3 point{screen.x, screen.y, 0};
    return event.pressHit.camera ? event.pressHit.camera->ScreenToWorldPoint(point) : point;
}

void Draggable::Created() {
    canvasGroup_ = Object().Get<CanvasGroup>();
}

void Draggable::OnBeginDrag(PointerEvent& event) {
    if (isDragging_) return;  // another finger drags it already
    isDragging_ = true;
    activePointerId_ = event.pointer;
    InitDragging(event);
}

void Draggable::InitDragging(PointerEvent& event) {
    if (restorePos_) OnRestore();
    // Lets the pointer through, so that receivers below are hit.
    if (canvasGroup_) canvasGroup_->blocksRaycasts = false;
    OnInitDragging(event);
}

void Draggable::OnInitDragging(PointerEvent& event) {
    accepted_ = false;
    sibling_ = Object().SiblingIndex();
    originalSpace_ = Object().Parent();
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
    if (!restorePos_) restorePos_ = !accepted_;
    OnEndDragging(event);
    isDragging_ = false;
}

void Draggable::Accept() {
    accepted_ = true;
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
    const Vec3 at = Object().Place().LocalPosition(), way = initPos_ - at;
    if (way.x * way.x + way.y * way.y + way.z * way.z < nearEnough)
        OnRestore();
    else
        Object().Place().SetLocalPosition(at + way * std::clamp(restoreSpeed * Clock::DeltaTime(), 0.0f, 1.0f));
}

void Draggable::OnRestore() {
    if (canvasGroup_) canvasGroup_->blocksRaycasts = true;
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
