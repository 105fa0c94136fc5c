#pragma once

#include "Tovrenn.Contract/Rpc.h"

namespace Korrund {

// The first visit to each of the game's communities. The servers pay for these when the phone reports them.
inline constexpr const char *PageAchievement = "FacebookSubscribe", *ChatAchievement = "DiscordSubscribe";

namespace Requests {

// The body is the friend's identifier.
inline constexpr Rpc<std::string> EreaseFriend{{.name = "EreaseFriend", .success = "True"}};
inline constexpr Rpc<std::string> RequestFriendDuel{{.name = "RequestFriendDuel", .success = "True"}};

// The body is the token of the match.
inline constexpr Rpc<std::string> AcceptFriendDuel{{.name = "AcceptFriendDuel", .success = "True"}};
inline constexpr Rpc<std::string> RejectFriendDuel{{.name = "RejectFriendDuel", .success = "True"}};

// One player gets the identifier of his invitation, and another accepts that.
inline constexpr Rpc<NoBody, std::string> CreateFriendsInviteId{
    {.name = "CreateFriendsInviteId", .success = std::nullopt}};
inline constexpr Rpc<std::string> InviteFriend{{.name = "InviteFriend", .isQuiet = true}};

}  // namespace Requests
}  // namespace Korrund
