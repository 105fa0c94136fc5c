/*
 * Drives the loading screen through a view request that this object keeps. Hold() makes the
 * request, and LeadToBattle() and Close() do nothing without one.
 */
#include "Tovrenn.Runtime/ui/LoadingCover.h"

#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"

namespace Korrund {

void LoadingCover::Hold(IViewManager& views) {
    request_ = views.RequestView(ViewClass::Of<LoadingScreen>(), "");
    // One step at once, so that Show() can already use a screen that is available without waiting.
    request_->Step();
}

void LoadingCover::Show(IViewManager& views, float progression) {
    Hold(views);
    LoadingScreen* screen = Screen();
    if (!screen) return;  // no loading screen exists yet, so there is nothing to cover
    screen->SetSortingOrder(0);
    screen->SetProgression(progression);
    screen->SetText("");
    screen->SetLeadsToBattle(false);
    screen->Open({});
}

void LoadingCover::LeadToBattle() {
    if (LoadingScreen* screen = request_ ? Screen() : nullptr) screen->SetLeadsToBattle(true);
}

void LoadingCover::Close() {
    if (LoadingScreen* screen = request_ ? Screen() : nullptr) screen->Close();
    Release();
}

// Needs a request, so callers other than Show(), which has just made one, check `request_` first.
// Null if the result isn't a LoadingScreen.
LoadingScreen* LoadingCover::Screen() const {
    return dynamic_cast<LoadingScreen*>(request_->Result().Get());
}

}  // namespace Korrund
