#include "Tovrenn.Runtime/lobby/bars/MiscMenu.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Screen.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "base/Error.h"

namespace Korrund {
namespace {

bool OffersFeedback() {
    try {
        return Corvane::RemoteConfigManager::GetValue<bool>("show_feedback");
    } catch (const Corvane::Error&) {
        return false;
    }
}

}  // namespace

void MiscMenu::OnCreated() {
    const auto wire = [this](const Corvane::Ref<Corvane::Button>& button, Corvane::Signal<>& chosen) {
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
    Offer(quitBtn, false);
}

void MiscMenu::Mark(const Corvane::Ref<Corvane::NotificationBadge>& badge, bool has) {
    if (badge) badge->SetNumber(has ? 1 : 0);
}

void MiscMenu::Offer(const Corvane::Ref<Corvane::Button>& button, bool show) {
    if (button) button->Object().SetActive(show);
}

FAKE_PRESENTER(MiscMenu, [](MiscMenu& menu) {
    menu.SetHasNews(true);
    menu.SetHasCommuntiyRewards(true);
    menu.SetPosition(
        {static_cast<float>(Corvane::Screen::Width()) * 0.93f, static_cast<float>(Corvane::Screen::Height()) * 0.94f});
})

}  // namespace Korrund
