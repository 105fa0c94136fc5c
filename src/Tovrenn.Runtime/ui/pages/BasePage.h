#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/IViewManager.h"
#include "Tovrenn.Runtime/ui/pages/IPage.h"

namespace Korrund {

// A view that is one page of another view. It accepts input only while the pages rest on it, and isn't drawn while it
// is outside the screen. Its presenter isn't put onto the stack (shouldStack = false).
class BasePage : public AnimatorView, public IPage {
public:
    Signal<> onPageFullScreen, onPageSelected, onPageMoveOut, onEnterScreen, onExitScreen;
    bool isVisible = false, isFullScreen = false;

    // A view that covers the pages hides only the current page. The other pages keep their visibility.
    void Hide() override;
    void Show() override;
    // No view covers the window that holds this page. Between the two there may be another page.
    bool IsInFront(const IViewManager& views) const;
    virtual bool HasOwnGround() const { return false; }  // its background hides everything behind it
    void SetSortingOrder(int) override {}                // does nothing: the page is drawn as a part of its parent view

    SceneObject& GetTransform() const override { return Object(); }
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
