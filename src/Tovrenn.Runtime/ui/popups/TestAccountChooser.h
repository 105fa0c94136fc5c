#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// Replaces a service's sign-in window by a list of test accounts. The view must have a button for each account in
// `Accounts()`, and a `failButton`.
template <class View>
class TestAccountChooser : public PopupPresenter<View> {
public:
    explicit TestAccountChooser(IViewManager& viewManager) : PopupPresenter<View>(viewManager) {}

    std::string Chosen;  // name of the chosen button; empty when the player has cancelled
    bool Fails = false;

protected:
    void OnViewOpened() override {
        for (const auto& button : this->view->Accounts())
            this->untilClosed += button->onClick.Connect([this, name = button->Object().Name()] {
                Chosen = name;
                this->Stop();
            });
        this->untilClosed += this->view->failButton->onClick.Connect([this] {
            Fails = true;
            this->Stop();
        });
    }
};

}  // namespace Korrund
