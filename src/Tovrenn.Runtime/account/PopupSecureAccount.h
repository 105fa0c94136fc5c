/*
 * Declares the popup that offers either the linking services or the wallet. Taps leave it as
 * signals, and the two setters change its appearance, so the presenter needs no access to single
 * buttons.
 */
#pragma once

#include "Corvane.Runtime/ui/widgets/ClickableText.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/account/Screens.h"
#include "Tovrenn.Runtime/account/ServicesView.h"

namespace Korrund {

class PopupSecureAccount : public ServicesView {
public:
    Signal<> onLinkGPGS, onLinkGoogle, onLinkFacebook, onLinkGameCenter, onLinkApple, onLinkMicrosoft;
    Signal<> onUnsecure, OnImmutable;
    Ref<SceneObject> services, wallet;  // only one of them is shown
    // Any of these may be absent from the scene, so test them before use, unlike services and
    // wallet.
    MaybeButton unsecureButton, immutable, closeBtn;
    Maybe<ClickableText> hintNoWallet;
    Maybe<Label> hint, title;
    PARTS_FROM(ServicesView, services, wallet, unsecureButton, immutable, closeBtn, hintNoWallet, hint, title)

    void EnableImmutableButton(bool immutableButtons);  // shows the wallet instead of the services
    void SetClosableSettings(SecureAccountSettings status);

protected:
    void OnCreated() override;
};
VIEW(PopupSecureAccount);

}  // namespace Korrund
