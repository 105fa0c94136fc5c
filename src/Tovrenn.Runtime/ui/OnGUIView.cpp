/*
 * Draws a view as a window of the developer GUI. The drawing is connected while the component is
 * enabled, so opening and closing just switch the object on and off. Callbacks given to Open() are
 * collected and told once, on closing or destruction.
 */
#include "Tovrenn.Runtime/ui/OnGUIView.h"

#include <utility>

#include "Engine/DeveloperGui/Gui.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "base/DebugLogger.h"
#include "base/Format.h"

namespace Korrund {

void OnGUIView::Enabled() {
    pass_ = Gui::Pass().Connect([this] {
        if (!isHidden_) DrawView();
    });
}

void OnGUIView::Open(std::function<void()> onViewFinished) {
    if (onViewFinished) onViewClosed_.push_back(std::move(onViewFinished));
    Object().SetActive(true);
}

bool OnGUIView::ForceClose() {
    // A second close returns here, without telling anybody again.
    if (!IsValid() || !Object().IsActive()) return false;
    // Switched off before the callbacks run, so one that opens the view again isn't undone.
    Object().SetActive(false);
    TellClosed();
    return true;
}

void OnGUIView::TellClosed() {
    // The list is emptied first, so a callback added during the calls waits for the next closing.
    for (const auto& callback : std::exchange(onViewClosed_, {})) Corvane::Guarded(callback);
}

void OnGUIView::Unblock(bool force) {
    // After two calls of Block(), a plain Unblock() leaves 1 and a forced one leaves 0. The count
    // doesn't fall below zero.
    if (blockRequests_ > 0) blockRequests_ = force ? 0 : blockRequests_ - 1;
}

void OnGUIView::Back() {
    // Blocking stops this way out and the buttons, but not a direct Close().
    if (blockRequests_ == 0) Close();
}

bool OnGUIView::IsValid() const {
    return !Object().IsDying() && !Object().OwnScene().IsUnloading();
}

void OnGUIView::DrawView() {
    const Rect screen{0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    Gui::Window(this, GetScreenName(), screen, SortingOrder(), [this] {
        DrawContent();
        DrawClose();
    });
}

void OnGUIView::DrawButton(const std::string& name, const std::function<void()>& callback) const {
    // The button is drawn before the other conditions are tested, so it stays visible while
    // blocked and only its click is ignored.
    if (Gui::Button(name) && callback && blockRequests_ == 0) callback();
}

void OnGUIView::DrawProgress(int value, int min, int max) const {
    // Both numbers count from `min`: value 30 in the range 10 to 110 gives "20/100".
    Gui::Label(Format("{0}/{1}", value - min, max - min));
}

void OnGUIView::DrawTitle() const {
    Gui::Label(GetScreenName());
}

void OnGUIView::DrawClose() {
    DrawButton("CLOSE", [this] { Close(); });
}

}  // namespace Korrund
