#include "Tovrenn.Runtime/account/PopupSecureAccount.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "base/Text.h"

namespace Korrund {
namespace {

using Corvane::Localisation;

void ReplaceAll(std::string& text, std::string_view old, std::string_view with) {
    for (std::size_t at = 0; (at = text.find(old, at)) != std::string::npos; at += with.size())
        text.replace(at, old.size(), with);
}

}  // namespace

void PopupSecureAccount::OnCreated() {
    RaiseOnTap(gpgsButton, onLinkGPGS);
    RaiseOnTap(googleButton, onLinkGoogle);
    RaiseOnTap(facebookButton, onLinkFacebook);
    RaiseOnTap(gameCenterButton, onLinkGameCenter);
    RaiseOnTap(appleIdButton, onLinkApple);
    RaiseOnTap(microsoftButton, onLinkMicrosoft);
    RaiseOnTap(unsecureButton, onUnsecure);
    RaiseOnTap(immutable, OnImmutable);
    if (hintNoWallet)
        clicks += hintNoWallet->onClick.Connect([this](Corvane::Vec3, const std::string&) { OnNoWallet(); });
}

void PopupSecureAccount::EnableImmutableButton(bool immutableButtons) {
    UpdateText();
    const char* row = immutableButtons ? "playerprofil_title" : "popup_secure_title";
    if (title) title->SetText(Corvane::Capitals(Localisation::GetLocaleText("gui", row)));
    wallet->SetActive(immutableButtons);
    services->SetActive(!immutableButtons);
    if (unsecureButton) unsecureButton->Object().SetActive(!immutableButtons);
}

void PopupSecureAccount::UpdateText() {
    if (!hintNoWallet) return;
    std::string text = Localisation::GetLocaleText("gui", "playerprofil_hint_no_wallet");
    ReplaceAll(text, "<link", "<style=Link><link");
    ReplaceAll(text, "</link>", "</link></style>");
    hintNoWallet->Object().Get<Corvane::Label>()->SetText(text);
}

void PopupSecureAccount::SetClosableSettings(SecureAccountSettings status) {
    if (status == SecureAccountSettings::None) return;
    allowBackButton = status == SecureAccountSettings::Closable;  // a tap beside the popup does the same
    if (closeBtn) closeBtn->Object().SetActive(allowBackButton);
}

FAKE_PRESENTER(PopupSecureAccount, [](PopupSecureAccount& view) {
    view.EnableImmutableButton(false);
    view.SetClosableSettings(SecureAccountSettings::Closable);
})

}  // namespace Korrund
