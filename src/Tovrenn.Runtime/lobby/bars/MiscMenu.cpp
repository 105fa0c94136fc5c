/*
 * Connects the menu's buttons to its signals and sets which entries show at first. Other code
 * listens to the signals and never needs the buttons, and a layout may lack any of them, as each
 * use checks for null.
 */
#include "Tovrenn.Runtime/lobby/bars/MiscMenu.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Screen.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "base/Error.h"

namespace Korrund {
namespace {

// An Error while reading the setting counts as "no", so the menu still opens without the entry.
bool OffersFeedback() {
    try {
        return RemoteConfigManager::GetValue<bool>("show_feedback");
    } catch (const Error&) {
        return false;
    }
}

}  // namespace

void MiscMenu::OnCreated() {
    const auto wire = [this](const Ref<Button>& button, Signal<>& chosen) {
        if (button) clicks_ += button->onClick.Connect([&chosen] { chosen(); });
    };
    wire(spectateBtn, onSpectate);
    wire(promoBtn, onPromoCode);
    wire(newsBtn, onNews);
    wire(optionsBtn, onOptions);
    wire(communityBtn, onCommunity);
    wire(quitBtn, onQuit);
    wire(feedbackBtn, onFeedback);
    Offer(feedbackBtn, OffersFeedback());
    // No setter of this class shows the quit entry again.
    Offer(quitBtn, false);
}

void MiscMenu::Mark(const Ref<NotificationBadge>& badge, bool has) {
    if (badge) badge->SetNumber(has ? 1 : 0);
}

void MiscMenu::Offer(const Ref<Button>& button, bool show) {
    if (button) button->Object().SetActive(show);
}

// Sample data for showing the menu without its real presenter.
FAKE_PRESENTER(MiscMenu, [](MiscMenu& menu) {
    menu.SetHasNews(true);
    menu.SetHasCommuntiyRewards(true);
    menu.SetPosition({static_cast<float>(Screen::Width()) * 0.93f, static_cast<float>(Screen::Height()) * 0.94f});
})

}  // namespace Korrund
