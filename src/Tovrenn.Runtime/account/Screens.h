#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Tovrenn.Contract/Country.h"
#include "base/Enum.h"

namespace Corvane {
class PopupSlot;
}

// The screens of the account that other features may open.

namespace Korrund {

class ScreenContext;

// Switches, language and account; in the tutorial only the settings that need no server.
void ShowOptions(PopupSlot& slot, const ScreenContext& context);

// How the player may close the popup that secures his account without linking an identity. `None`: the popup isn't
// opened.
ENUM(SecureAccountSettings, None, Closable, Mandatory)

// Links the account to an identity, or connects the wallet.
void ShowSecureAccount(PopupSlot& slot, const ScreenContext& context, SecureAccountSettings settings,
                       std::function<void()> closed = {});
// Finds an account through an identity that was linked before. On success the game restarts with that account.
void ShowRestoreAccount(PopupSlot& slot, const ScreenContext& context);

// Edits name, avatar and country. A player without a name must choose one to leave. `closed` gets avatar and country
// when the player has confirmed them.
struct EditedProfile {
    std::string avatarId;
    Country country;
};
void ShowProfileEdit(PopupSlot& slot, const ScreenContext& context,
                     std::function<void(const std::optional<EditedProfile>&)> closed);
// Edits the name alone. A player without a name is offered the default name.
void ShowRename(PopupSlot& slot, const ScreenContext& context, std::string defaultName,
                std::function<void()> closed = {});
// `closed` gets the chosen country, or the current one if the player chose none.
void ShowCountryChoice(PopupSlot& slot, const ScreenContext& context, bool showAny, Country current,
                       std::function<void(Country)> closed);

// Asks for permission to send reminders when the player has just started a wait of more than a minute. Asks once in
// each run, and never after he has decided. `then` is called after his decision, or at once if there is no question.
void AskForNotifications(PopupSlot& slot, const ScreenContext& context, float waitSeconds, std::function<void()> then);

// Asks how the player likes the game, when RattingManager says that it is time.
void ShowRating(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed);

}  // namespace Korrund
