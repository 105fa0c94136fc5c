#pragma once

#include <functional>

#include "Tovrenn.Runtime/account/SecureAccountSettings.h"

namespace Corvane {
class PopupSlot;
}

// What other features may open of the account.

namespace Korrund {

class ScreenContext;

// Ties the account to an identity, or connects the wallet.
void ShowSecureAccount(Corvane::PopupSlot& slot, const ScreenContext& context, SecureAccountSettings settings,
                       std::function<void()> closed = {});
// Finds an account that was tied before. When that goes well, the game starts again with it.
void ShowRestoreAccount(Corvane::PopupSlot& slot, const ScreenContext& context);

}  // namespace Korrund
