/*
 * Connects the popup's buttons to its signals and switches what the popup shows. The popup decides
 * nothing itself: a presenter listens to the signals, then calls EnableImmutableButton and
 * SetClosableSettings once the view is open.
 */
#include "Tovrenn.Runtime/account/PopupSecureAccount.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "base/Text.h"

namespace Korrund {

void PopupSecureAccount::OnCreated() {
    RaiseOnTap(gpgsButton, onLinkGPGS);
    RaiseOnTap(googleButton, onLinkGoogle);
    RaiseOnTap(facebookButton, onLinkFacebook);
    RaiseOnTap(gameCenterButton, onLinkGameCenter);
    RaiseOnTap(appleIdButton, onLinkApple);
    RaiseOnTap(microsoftButton, onLinkMicrosoft);
    RaiseOnTap(unsecureButton, onUnsecure);
    RaiseOnTap(immutable, OnImmutable);
}

void PopupSecureAccount::EnableImmutableButton(bool immutableButtons) {
    const char* row = immutableButtons ? "playerprofil_title" : "popup_secure_title";
    // The same flag picks the title, so the heading always matches the half of the popup that is
    // shown.
    if (title) title->SetText(Capitals(Localisation::GetLocaleText("gui", row)));
    wallet->SetActive(immutableButtons);
    services->SetActive(!immutableButtons);
    if (unsecureButton) unsecureButton->Object().SetActive(!immutableButtons);
}

void PopupSecureAccount::SetClosableSettings(SecureAccountSettings status) {
    // None leaves the closing behaviour as it was. Mandatory turns off both allowBackButton and
    // the close button.
    if (status == SecureAccountSettings::None) return;
    allowBackButton = status == SecureAccountSettings::Closable;  // also enables closing by a tap beside the popup
    if (closeBtn) closeBtn->Object().SetActive(allowBackButton);
}

FAKE_PRESENTER(PopupSecureAccount, [](PopupSecureAccount& view) {
    view.EnableImmutableButton(false);
    view.SetClosableSettings(SecureAccountSettings::Closable);
})

}  // namespace Korrund
