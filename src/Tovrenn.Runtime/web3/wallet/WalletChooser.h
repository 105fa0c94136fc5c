/*
 * Declares the popup view with three test wallets and a failure button, and makes it a chooser
 * through TestAccountChooser, which takes the view as its parameter.
 */
#pragma once

#include <array>

#include "Tovrenn.Runtime/ui/popups/TestAccountChooser.h"

namespace Korrund {

class PopupTestWallets : public AnimatorView {
public:
    Ref<Button> full, empty, many, failButton;
    PARTS(full, empty, many, failButton)

    std::array<Ref<Button>, 3> Accounts() const { return {full, empty, many}; }
};
VIEW(PopupTestWallets);

using WalletChooser = TestAccountChooser<PopupTestWallets>;

}  // namespace Korrund
