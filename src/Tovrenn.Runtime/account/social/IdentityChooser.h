#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class PopupIdentities : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Label> service;
    Corvane::Ref<Corvane::Button> alder, bryony, clover, failButton;
    PARTS(service, alder, bryony, clover, failButton)
};
VIEW(PopupIdentities);

// Takes the place of the window in which a sign-in service asks who the player is.
class IdentityChooser : public PopupPresenter<PopupIdentities> {
public:
    IdentityChooser(Corvane::IViewManager& viewManager, std::string service)
        : PopupPresenter(viewManager), service_(std::move(service)) {}

    std::string Chosen;  // empty: nobody
    bool Fails = false;

protected:
    void OnViewOpened() override;

private:
    const std::string service_;
};

}  // namespace Korrund
