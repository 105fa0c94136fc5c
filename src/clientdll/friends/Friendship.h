#pragma once

#include <string>
#include <vector>

#include "base/Fields.h"

// Friendships between players, which are always mutual.

namespace Korrund {

class World;
struct Player;

struct FriendNumbers {
    static constexpr auto Section = "friends";
    int most = 0;            // limit for one player
    double duelSeconds = 0;  // how long a challenge to a duel stays open
    // Seconds until a simulated friend accepts a duel, and between two challenges of simulated friends.
    int leastAccept = 0, mostAccept = 0, leastChallenge = 0, mostChallenge = 0;
    FIELDS(FriendNumbers, most, duelSeconds, leastAccept, mostAccept, leastChallenge, mostChallenge)
};

std::vector<std::string> FriendsOf(World& world, const std::string& dbid);  // dbids, the oldest friendship first
bool AreFriends(World& world, const std::string& one, const std::string& other);

// The identifier in his invitation link, which never changes and serves any number of friends.
std::string InvitationOf(World& world, const std::string& dbid);
// Throws a Refusal: "InviteUnknown", "InviteOwn", "AlreadyFriends" or "FriendListFull".
void AcceptInvitation(World& world, const std::string& dbid, const std::string& invitation);

void EndFriendship(World& world, const std::string& one, const std::string& other);
// call it before the player is deleted; removes his invitation too
void ForgetFriends(World& world, const std::string& dbid);

}  // namespace Korrund
