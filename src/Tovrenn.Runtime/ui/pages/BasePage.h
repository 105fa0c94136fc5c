#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Tovrenn.Runtime/ui/pages/IPage.h"

namespace Korrund {

// A view that is one page of another view. It takes input only while the pages rest on it, and isn't drawn while it is
// off the screen. Its presenter stays off the stack (shouldStack = false).
class BasePage : public Corvane::AnimatorView, public IPage {
public:
    Corvane::Signal<> onPageFullScreen, onPageSelected, onPageMoveOut, onEnterScreen, onExitScreen;
    bool isVisible = false, isFullScreen = false;

    // What covers the pages hides only the one in front: the others keep their own visibility.
    void Hide() override;
    void Show() override;
    virtual bool HasOwnGround() const { return false; }  // nothing behind it is seen
    void SetSortingOrder(int) override {}                // it is drawn as a part of the view that it lies in

    Corvane::SceneObject& GetTransform() const override { return Object(); }
    void OnEnterScreen() override;
    void OnRefresh() override {}
    void OnExitScreen() override;
    void OnPageSelected() override;
    void OnMoveOut() override;
    void OnPageFullScreen() override;

private:
    void SetVisible(bool visible);
    void SetFullScreen(bool fullScreen);
};

}  // namespace Korrund
