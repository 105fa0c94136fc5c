/*
 * Turns the page events into visibility, input and signals. Each handler updates the state before
 * it sends its signal, so listeners see the new values.
 */
#include "Tovrenn.Runtime/ui/pages/BasePage.h"

namespace Korrund {

void BasePage::Hide() {
    if (isFullScreen) AnimatorView::Hide();
}

void BasePage::Show() {
    if (isFullScreen) AnimatorView::Show();
}

bool BasePage::IsInFront(const IViewManager& views) const {
    const IView* active = views.ActiveView().Get();
    // The search starts above the page, since the page is a view itself.
    const SceneObject* above = Object().Parent();
    while (above && above->Get<IView>() != active) above = above->Parent();
    // With no active view, the loop can stop at an ancestor without a view, so both are tested.
    return active && above;
}

void BasePage::OnEnterScreen() {
    SetVisible(true);
    onEnterScreen();
}

void BasePage::OnExitScreen() {
    SetVisible(false);
    SetFullScreen(false);
    onExitScreen();
}

void BasePage::OnPageSelected() {
    SetFullScreen(false);
    onPageSelected();
}

void BasePage::OnMoveOut() {
    SetFullScreen(false);
    onPageMoveOut();
}

void BasePage::OnPageFullScreen() {
    SetFullScreen(true);
    onPageFullScreen();
}

void BasePage::SetVisible(bool visible) {
    isVisible = visible;
    // Calls the base versions directly, because the overrides above do nothing unless the page is
    // full screen.
    visible ? AnimatorView::Show() : AnimatorView::Hide();
    Object().Get<Canvas>()->SetEnabled(visible);  // without the canvas, its timers cause no drawing
}

void BasePage::SetFullScreen(bool fullScreen) {
    isFullScreen = fullScreen;
    SetInteractable(fullScreen);
}

}  // namespace Korrund
