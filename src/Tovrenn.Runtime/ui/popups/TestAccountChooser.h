#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// Takes the place of the window in which a service asks who the player is. The view has a button for each test account
// in `Accounts()`, and a `failButton`.
template <class View>
class TestAccountChooser : public PopupPresenter<View> {
public:
    explicit TestAccountChooser(Corvane::IViewManager& viewManager) : PopupPresenter<View>(viewManager) {}

    std::string Chosen;  // the button's name; empty: nobody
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
