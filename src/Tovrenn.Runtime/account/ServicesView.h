#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"

namespace Korrund {

// A popup that contains the template SocialServices: a button for each service that an account can be linked to.
class ServicesView : public AnimatorView {
public:
    using MaybeButton = Maybe<Button>;

    MaybeButton gpgsButton, googleButton, facebookButton, gameCenterButton, appleIdButton, microsoftButton;
    PARTS(gpgsButton, googleButton, facebookButton, gameCenterButton, appleIdButton, microsoftButton)

protected:
    void RaiseOnTap(const MaybeButton& button, const Signal<>& signal) {
        if (button) clicks += button->onClick.Connect([&signal] { signal(); });
    }

    Subscriptions clicks;
};

}  // namespace Korrund
