#pragma once

#include "Tovrenn.Contract/Rpc.h"

namespace Korrund {

// Achievements for the first visit to each of the game's communities. The servers pay for them when the phone reports
// them.
inline constexpr const char *PageAchievement = "FacebookSubscribe", *ChatAchievement = "DiscordSubscribe";

namespace Requests {

// The body is the friend's identifier.
inline constexpr Rpc<std::string> EreaseFriend{{.name = "EreaseFriend", .success = "True"}};
inline constexpr Rpc<std::string> RequestFriendDuel{{.name = "RequestFriendDuel", .success = "True"}};

// The body is the token of the match.
inline constexpr Rpc<std::string> AcceptFriendDuel{{.name = "AcceptFriendDuel", .success = "True"}};
inline constexpr Rpc<std::string> RejectFriendDuel{{.name = "RejectFriendDuel", .success = "True"}};

// Creates an invitation and returns its identifier, with which another player accepts it.
inline constexpr Rpc<NoBody, std::string> CreateFriendsInviteId{
    {.name = "CreateFriendsInviteId", .success = std::nullopt}};
inline constexpr Rpc<std::string> InviteFriend{{.name = "InviteFriend", .isQuiet = true}};

}  // namespace Requests
}  // namespace Korrund
