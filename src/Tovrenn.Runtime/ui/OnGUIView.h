#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Corvane.Runtime/ui/IView.h"
#include "Engine/Camera.h"
#include "Engine/SceneObject.h"
#include "base/Signal.h"

namespace Korrund {

// A full-screen window for developers, with the controls that DrawContent() adds, and a close button. Presenters and
// the view manager use it like any other view. It needs no canvas. Its object is inactive until it is opened.
class OnGUIView : public Component, public IView {
public:
    void Open(std::function<void()> onViewFinished) override;
    bool ForceClose() override;
    void Close() override { ForceClose(); }
    void OnFocus() override {}
    void OnLostFocus() override {}
    void Show() override { isHidden_ = false; }
    void Hide() override { isHidden_ = true; }
    void Block() override { blockRequests_++; }
    void Unblock(bool force) override;
    void Back() override;
    std::string GetScreenName() const override { return Object().Name(); }
    bool IsOpened() const override { return Object().IsActiveSelf(); }
    bool IsValid() const override;
    int SortingOrder() const override { return sortingOrder_; }
    void SetSortingOrder(int order) override { sortingOrder_ = order; }
    Corvane::Camera* Camera() const override { return camera_.Get(); }
    void SetCamera(Corvane::Camera* camera) override { camera_ = camera; }

    virtual void Enabled() final;
    virtual void Disabled() final { pass_.End(); }
    virtual void Destroyed() final { TellClosed(); }

protected:
    virtual void DrawView();
    virtual void DrawContent() {}

    // These functions are for use in DrawContent().
    void DrawButton(const std::string& name, const std::function<void()>& callback) const;  // disabled while blocked
    void DrawProgress(int value, int min, int max) const;  // shows for example "20/100"
    void DrawTitle() const;
    void DrawClose();

private:
    void TellClosed();

    std::vector<std::function<void()>> onViewClosed_;
    Subscription pass_;
    Ref<Corvane::Camera> camera_;
    int sortingOrder_ = 0, blockRequests_ = 0;
    bool isHidden_ = false;
};

}  // namespace Korrund
