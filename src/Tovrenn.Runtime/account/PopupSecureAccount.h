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
    Corvane::Ref<Corvane::SceneObject> services, wallet;  // one of them is shown
    Corvane::Ref<Corvane::Button> gpgsButton, googleButton, facebookButton, unsecureButton, immutable, closeBtn;
    Corvane::Ref<Corvane::ClickableText> hintNoWallet;
    Corvane::Ref<Corvane::Label> title;
    PARTS(services, wallet, gpgsButton, googleButton, facebookButton, unsecureButton, immutable, closeBtn, hintNoWallet,
          title)

    void EnableImmutableButton(bool immutableButtons);  // the wallet in place of the services
    void SetClosableSettings(SecureAccountSettings status);
    void UpdateText();
};
VIEW(PopupSecureAccount);

}  // namespace Korrund
