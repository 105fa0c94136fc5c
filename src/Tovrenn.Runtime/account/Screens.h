#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Tovrenn.Contract/Country.h"
#include "Tovrenn.Runtime/account/SecureAccountSettings.h"

namespace Corvane {
class PopupSlot;
}

// What other features may open of the account.

namespace Korrund {

class ScreenContext;

// Switches, language and account; in the tutorial, those that need no server.
void ShowOptions(Corvane::PopupSlot& slot, const ScreenContext& context);

// Ties the account to an identity, or connects the wallet.
void ShowSecureAccount(Corvane::PopupSlot& slot, const ScreenContext& context, SecureAccountSettings settings,
                       std::function<void()> closed = {});
// Finds an account that was tied before. When that goes well, the game starts again with it.
void ShowRestoreAccount(Corvane::PopupSlot& slot, const ScreenContext& context);

// Name, avatar and country. Who has no name yet can't leave without one. `closed` gets the last two when the player
// has confirmed them.
struct EditedProfile {
    std::string avatarId;
    Country country;
};
void ShowProfileEdit(Corvane::PopupSlot& slot, const ScreenContext& context,
                     std::function<void(const std::optional<EditedProfile>&)> closed);
// The name alone. The default one is offered to who has none.
void ShowRename(Corvane::PopupSlot& slot, const ScreenContext& context, std::string defaultName,
                std::function<void()> closed = {});
// `closed` gets the country that was chosen, or else the current one.
void ShowCountryChoice(Corvane::PopupSlot& slot, const ScreenContext& context, bool showAny, Country current,
                       std::function<void(Country)> closed);

// Asks whether the device may remind the player, who has just begun to wait for something: once in a run, for waits of
// more than a minute, and never after he has decided. `then` is called when he has answered, or at once.
void AskForNotifications(Corvane::PopupSlot& slot, const ScreenContext& context, float waitSeconds,
                         std::function<void()> then);

// Asks how he likes the game, when RattingManager says that it is time.
void ShowRating(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> closed);

}  // namespace Korrund
