/*
 * Labels the popup and turns a click into a result: an account button stores its object's name in
 * `Chosen`, the fail button sets `Fails`, and both stop the chooser.
 */
#include "Tovrenn.Runtime/account/social/IdentityChooser.h"

#include "Corvane.Runtime/foundation/Localisation.h"

namespace Korrund {

void IdentityChooser::OnViewOpened() {
    view->service->SetText(Corvane::Localisation::GetLocaleText("gui", "service_" + service_));
    for (const auto& button : {view->alder, view->bryony, view->clover})
        untilClosed += button->onClick.Connect([this, name = button->Object().Name()] {
            Chosen = name;
            Stop();
        });
    untilClosed += view->failButton->onClick.Connect([this] {
        Fails = true;
        Stop();
    });
}

}  // namespace Korrund
