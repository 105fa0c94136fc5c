#pragma once

#include <functional>
#include <string>

#include "base/Geometry.h"

namespace Corvane {
class PopupSlot;
}

// The screens of profiles and friends that other features may open.

namespace Korrund {

class ScreenContext;

enum class ProfileFrom {
    Anywhere,
    Lobby,       // the player's own profile includes his battle log and wallet
    NewItem,     // like Lobby, scrolled to the wallet's items
    ClanProfile  // opened from a clan's profile; the clan button returns to it
};

// Shows the profile of any player, also the player's own. It closes by itself when the id is unknown; for an empty id
// `closed` is called at once. With `toMineBots`, the player's own wallet gets a button that calls it.
void ShowPlayerProfile(PopupSlot& slot, const ScreenContext& context, std::string playerId,
                       ProfileFrom from = ProfileFrom::Anywhere, std::function<void()> closed = {},
                       std::function<void()> toMineBots = {});

struct FriendMenu {
    bool isFriend = false, canSpectate = false;
    Vec2 position{};  // position of the player's row on the screen
};
// The menu beside a player in a list. `answered` gets "profile", "remove", "duel", "spectate" or an empty text.
void ShowFriendMenu(PopupSlot& slot, const ScreenContext& context, const FriendMenu& menu,
                    std::function<void(const std::string& word)> answered);

// Accepts the invitations from opened links, and shows the result.
void ShowAcceptFriends(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed);

// Shows the game's external communities, and the reward for the first visit.
void ShowExternalCommunity(PopupSlot& slot, const ScreenContext& context);

}  // namespace Korrund
