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
    Corvane::Ref<Corvane::Label> title;
    Corvane::Ref<Corvane::SceneObject> services, wallet;  // one of them is shown
    Corvane::Ref<Corvane::Button> gpgsButton, googleButton, facebookButton, unsecureButton, immutable, closeBtn;
    Corvane::Ref<Corvane::ClickableText> hintNoWallet;
    PARTS(title, services, wallet, gpgsButton, googleButton, facebookButton, unsecureButton, immutable, closeBtn,
          hintNoWallet)

    void EnableImmutableButton(bool immutableButtons);  // the wallet in place of the services
    void SetClosableSettings(SecureAccountSettings status);

private:
    void UpdateText();
};
VIEW(PopupSecureAccount);

}  // namespace Korrund
