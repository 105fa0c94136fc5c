#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/ClickableText.h"
#include "Engine/Text/Label.h"
#include "base/Enum.h"

namespace Korrund {

// How the player may leave the popup without an identity. `None`: it isn't opened at all.
ENUM(SecureAccountSettings, None, Closable, Mandatory)

class PopupSecureAccount : public Corvane::AnimatorView {
public:
    Corvane::Signal<> onLinkGPGS, onLinkGoogle, onLinkGameCenter, onLinkFacebook, onLinkApple, onUnsecure,
        onLinkMicrosoft, OnImmutable, OnNoWallet;
    Corvane::Ref<Corvane::SceneObject> services, wallet;  // one of them is shown
    Corvane::Maybe<Corvane::Button> gpgsButton, googleButton, gameCenterButton, facebookButton, appleIdButton,
        microsoftButton, unsecureButton, immutable, closeBtn;
    Corvane::Maybe<Corvane::ClickableText> hintNoWallet;
    Corvane::Maybe<Corvane::Label> title;
    PARTS(services, wallet, gpgsButton, googleButton, gameCenterButton, facebookButton, appleIdButton, microsoftButton,
          unsecureButton, immutable, closeBtn, hintNoWallet, title)

    void EnableImmutableButton(bool immutableButtons);  // the wallet in place of the services
    void SetClosableSettings(SecureAccountSettings status);
    void UpdateText();

protected:
    void OnCreated() override;

private:
    Corvane::Subscriptions clicks_;
};
VIEW(PopupSecureAccount);

}  // namespace Korrund
