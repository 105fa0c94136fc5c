/*
 * Drives a view through opening and closing, on top of states that subclasses supply through
 * Switch, IsIn and StepState. Created() builds those states, so it must run before anything
 * switches. Open() queues a callback for the end of the presentation; StateChanged() in the Closed
 * phase, or destruction, empties that queue. Input depends on two things kept apart: what the
 * current state allows and how many block requests are outstanding.
 */
#include "Corvane.Runtime/ui/BaseView.h"

#include "Corvane.Runtime/ui/ViewElement.h"
#include "Corvane.Runtime/ui/screen/CanvasScaler.h"
#include "Engine/Camera.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Corvane {

void BaseView::Created() {
    canvas_ = Object().Get<Canvas>();
    canvasGroup_ = Object().Get<CanvasGroup>();
    CreateStates();
    isCreated_ = true;
    OnCreated();
}

void BaseView::Update() {
    StepState(Clock::DeltaTime());
    if (IsActive()) OnUpdate();
}

void BaseView::Destroyed() {
    EndState();
    // Set before OnDestroyed() and the close callbacks run, so that IsValid() is already false for
    // them.
    isDestroyed_ = true;
    OnDestroyed();
    TellClosed();
}

void BaseView::Open(std::function<void()> onViewFinished) {
    Object().SetActive(true);  // activates the object; if it was never active, this creates the view
    if (!isCreated_) throw Error(Object().Name() + " can't open: an object above it is switched off");
    std::vector<std::function<void()>> closed;
    // Reopening a view that is still closing ends its earlier presentation: the callbacks of that
    // one are set aside before the new one is queued, so that the new one waits for the next
    // close.
    if (IsIn(Closing)) closed.swap(onClosed_);
    if (onViewFinished) onClosed_.push_back(std::move(onViewFinished));
    if (!IsIn(Opened)) Switch(Opening);
    // Called last: the callbacks may close the view again.
    for (const auto& callback : closed) Guarded(callback);
}

void BaseView::Close() {
    if (isCreated_ && !IsIn(Closed)) Switch(Closing);
}

bool BaseView::ForceClose() {
    if (!isCreated_ || IsIn(Closed) || !IsValid()) return false;
    Switch(Closed);
    return true;
}

void BaseView::Back() {
    if (Interactable() && allowBackButton) StateBack();
}

void BaseView::StateChanged() {
    if (IsIn(Closed)) TellClosed();
}

void BaseView::TellClosed() {
    // The list is emptied before the first call, so a callback that opens the view again queues
    // into a fresh list, and none runs twice.
    for (const auto& callback : std::exchange(onClosed_, {})) Guarded(callback);
}

bool BaseView::IsValid() const {
    return !isDestroyed_ && !Object().IsDying() && !Object().OwnScene().IsUnloading();
}

bool BaseView::Interactable() const {
    return canvasGroup_ ? canvasGroup_->interactable : interactable_;
}

void BaseView::SetInteractable(bool interactable) {
    interactable_ = interactable;
    UpdateInteractable();
}

void BaseView::UpdateInteractable() {
    // Both conditions must hold: after two Block() calls, one Unblock(false) leaves a count of 1
    // and the group stays off.
    if (canvasGroup_) canvasGroup_->interactable = interactable_ && blockRequests_ == 0;
}

void BaseView::Block() {
    blockRequests_++;
    UpdateInteractable();
}

void BaseView::Unblock(bool force) {
    if (blockRequests_ == 0) return;
    blockRequests_ = force ? 0 : blockRequests_ - 1;
    UpdateInteractable();
}

void BaseView::Show() {
    if (!canvasGroup_) return;
    canvasGroup_->alpha = 1;
    canvasGroup_->blocksRaycasts = true;
}

void BaseView::Hide() {
    if (!canvasGroup_) return;
    canvasGroup_->alpha = 0;
    canvasGroup_->blocksRaycasts = false;
}

void BaseView::SetSortingOrder(int order) {
    if (!canvas_) return;
    canvas_->overrideSorting = true;
    canvas_->sortingOrder = order;
}

void BaseView::SetCamera(Corvane::Camera* camera) {
    auto& canvas = Object().GetOrAdd<Canvas>();
    canvas.camera = camera;
    if (canvas.mode != Canvas::Mode::World) canvas.mode = camera ? Canvas::Mode::Camera : Canvas::Mode::Overlay;
    canvas.FitToScreen();
}

void BaseView::SetAtScreenPosition(Transform& place, Vec2 screenPosition) {
    const Corvane::Camera* camera = canvas_->EventCamera();
    if (!camera) return place.SetPosition({screenPosition.x, screenPosition.y, place.Position().z});
    // The world position set below replaces all three coordinates, so the element's local depth is
    // kept here and put back afterwards.
    const float depth = place.LocalPosition().z;
    place.SetPosition(camera->ScreenToWorldPoint({screenPosition.x, screenPosition.y, 0}));
    place.SetLocalPosition({place.LocalPosition().x, place.LocalPosition().y, depth});
}

void AddViewParts(SceneObject& object) {
    object.GetOrAdd<Canvas>().overrideSorting = true;
    object.GetOrAdd<CanvasGroup>();
    if (!object.Get<ScreenScaler>()) object.Add<CanvasScaler>().minimalWidth = 1080;
}

ELEMENT(BaseView).Value("allowBackButton", &BaseView::allowBackButton);

}  // namespace Corvane
