/*
 * Turns a click into the chooser's result: a wallet button puts its object name in Chosen,
 * failButton sets Fails, then Stop is called.
 */
#include "Tovrenn.Runtime/web3/wallet/WalletChooser.h"

namespace Korrund {

void WalletChooser::OnViewOpened() {
    for (const auto& button : {view->full, view->empty, view->many})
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
