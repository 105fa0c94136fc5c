#pragma once

#include <functional>

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"

namespace Korrund {

// Fetches the player's link and hands it to the device's share sheet.
void ShowInviteFriend(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> closed);

// The quests that reward invitations.
void ShowInviteFriendsQuest(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> onInvite);

}  // namespace Korrund
