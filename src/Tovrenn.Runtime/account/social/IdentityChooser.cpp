#include "Tovrenn.Runtime/account/social/IdentityChooser.h"

namespace Korrund {

void IdentityChooser::OnViewOpened() {
    view->service->SetText(service_);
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
