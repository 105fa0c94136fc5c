#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class PopupTestWallets : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Button> full, empty, many, failButton;
    PARTS(full, empty, many, failButton)
};
VIEW(PopupTestWallets);

// Takes the place of the window in which the wallet's service asks who the player is.
class WalletChooser : public PopupPresenter<PopupTestWallets> {
public:
    explicit WalletChooser(Corvane::IViewManager& viewManager) : PopupPresenter(viewManager) {}

    std::string Chosen;  // empty: none
    bool Fails = false;

protected:
    void OnViewOpened() override;
};

}  // namespace Korrund
