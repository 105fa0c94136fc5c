#pragma once

#include <functional>
#include <string>

#include "base/Geometry.h"

namespace Corvane {
class PopupSlot;
}

// What other features may open of profiles and friends.

namespace Korrund {

class ScreenContext;

enum class ProfileFrom {
    Anywhere,
    Lobby,       // only there the player's own profile has his battle log and his wallet
    NewItem,     // the same, with what lies in his wallet in sight
    ClanProfile  // its clan's button leads back there
};

// Anybody's profile, the player's own too. It closes by itself when nobody has that id; for an empty one `closed` is
// called at once. With `toMineBots`, the player's own wallet has a button that leads there.
void ShowPlayerProfile(Corvane::PopupSlot& slot, const ScreenContext& context, std::string playerId,
                       ProfileFrom from = ProfileFrom::Anywhere, std::function<void()> closed = {},
                       std::function<void()> toMineBots = {});

struct FriendMenu {
    bool isFriend = false, canSpectate = false;
    Corvane::Vec2 position{};  // of his row on the screen
};
// What can be done with a listed player. `answered` gets "profile", "remove", "duel", "spectate" or an empty word.
void ShowFriendMenu(Corvane::PopupSlot& slot, const ScreenContext& context, const FriendMenu& menu,
                    std::function<void(const std::string& word)> answered);

// Accepts the invitations whose links were opened, and tells how that went.
void ShowAcceptFriends(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> closed);

// The ways to the game's communities outside of it, and what the first visit earns.
void ShowExternalCommunity(Corvane::PopupSlot& slot, const ScreenContext& context);

}  // namespace Korrund
