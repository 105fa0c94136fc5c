#pragma once

#include <vector>

#include "Corvane.Runtime/ui/IView.h"
#include "Engine/Canvas.h"
#include "Engine/SceneObject.h"

namespace Corvane {

// What all views have in common: how they open and close, the canvas and canvas group of their object, block requests.
// A view of the game derives from AnimatorView.
class BaseView : public Component, public IView {
public:
    bool allowBackButton = true;  // the back key closes it

    void Open(std::function<void()> onViewFinished) override;
    void Close() override;
    bool ForceClose() override;
    void Back() override;
    MESSAGES(Close, Back)

    bool Interactable() const;

    void OnFocus() override {}
    void OnLostFocus() override {}
    void Show() override;
    void Block() override;
    void Unblock(bool force) override;
    void Hide() override;
    std::string GetScreenName() const override { return Object().Name(); }
    bool IsOpened() const override { return Object().IsActive(); }
    bool IsValid() const override;
    int SortingOrder() const override { return canvas_ ? canvas_->sortingOrder : 0; }
    void SetSortingOrder(int order) override;
    Corvane::Camera* Camera() const override { return canvas_->camera.Get(); }
    void SetCamera(Corvane::Camera* camera) override;  // the camera that shows it; null: drawn straight on the screen

    // The engine calls these three. Views override OnCreated, OnUpdate and OnDestroyed instead.
    virtual void Created() final;
    virtual void Update() final;
    virtual void Destroyed() final;

protected:
    virtual void OnCreated() {}    // its elements exist, but their own Created() wasn't called yet
    virtual void OnUpdate() {}     // once a frame while it is open
    virtual void OnDestroyed() {}  // called before the last close callbacks

    // Every view has a state for each of these, and may have more.
    enum Phase { Opening, Opened, Closing, Closed };
    virtual bool IsIn(Phase phase) const = 0;
    virtual void Switch(Phase phase) = 0;
    virtual void StateBack() = 0;  // how the current state answers Back()
    virtual void CreateStates() = 0;
    virtual void StepState(float seconds) = 0;  // game time
    virtual void EndState() = 0;

    void SetInteractable(bool interactable);  // set by its states; block requests still count
    void StateChanged();

    // Moves one of its elements to a point of the screen.
    void SetAtScreenPosition(Transform& place, Vec2 screenPosition);

private:
    void UpdateInteractable();
    void TellClosed();

    Ref<Canvas> canvas_;
    Ref<CanvasGroup> canvasGroup_;
    std::vector<std::function<void()>> onClosed_;
    int blockRequests_ = 0;
    bool interactable_ = false, isCreated_ = false, isDestroyed_ = false;
};

}  // namespace Corvane
