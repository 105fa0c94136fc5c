/*
 * Defines a popup of test identities and the chooser that opens it for one named service.
 */
#pragma once

#include <array>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/popups/TestAccountChooser.h"

namespace Korrund {

class PopupIdentities : public AnimatorView {
public:
    Ref<Label> service;
    // The first three stand for identities and are returned by Accounts; failButton isn't an
    // identity, so it is left out there.
    Ref<Button> alder, bryony, clover, failButton;
    PARTS(service, alder, bryony, clover, failButton)

    std::array<Ref<Button>, 3> Accounts() const { return {alder, bryony, clover}; }
};
VIEW(PopupIdentities);

class IdentityChooser : public TestAccountChooser<PopupIdentities> {
public:
    IdentityChooser(IViewManager& viewManager, std::string service)
        : TestAccountChooser(viewManager), service_(std::move(service)) {}

private:
    void OnViewOpened() override {
        TestAccountChooser::OnViewOpened();
        // The service "google" gets the text stored under "service_google".
        view->service->SetText(Localisation::GetLocaleText("gui", "service_" + service_));
    }

    const std::string service_;
};

}  // namespace Korrund
