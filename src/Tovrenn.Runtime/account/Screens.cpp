#include "Tovrenn.Runtime/account/Screens.h"

#include "Tovrenn.Runtime/account/RestoreAccountPresenter.h"
#include "Tovrenn.Runtime/account/SecureAccountPresenter.h"

namespace Korrund {

void ShowSecureAccount(Corvane::PopupSlot& slot, const ScreenContext& context, SecureAccountSettings settings,
                       std::function<void()> closed) {
    slot.Show(std::make_shared<SecureAccountPresenter>(context.Views(), context.Session().web3Manager(), settings),
              std::move(closed));
}

void ShowRestoreAccount(Corvane::PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<RestoreAccountPresenter>(context.Views()));
}

}  // namespace Korrund
