#pragma once

#include <string>
#include <vector>

#include "base/Fields.h"

// Who is whose friend. It always holds both ways.

namespace Korrund {

class World;
struct Player;

struct FriendNumbers {
    static constexpr auto Section = "friends";
    int most = 0;            // that one player can have
    double duelSeconds = 0;  // that a request for a duel stays open
    // Seconds until a simulated friend accepts a duel, and between two challenges of simulated friends.
    int leastAccept = 0, mostAccept = 0, leastChallenge = 0, mostChallenge = 0;
    FIELDS(FriendNumbers, most, duelSeconds, leastAccept, mostAccept, leastChallenge, mostChallenge)
};

std::vector<std::string> FriendsOf(World& world, const std::string& dbid);  // their dbids, the oldest friend first
bool AreFriends(World& world, const std::string& one, const std::string& other);

// The identifier in his link: always the same, for any number of friends.
std::string InvitationOf(World& world, const std::string& dbid);
// Refuses with "InviteUnknown", "InviteOwn", "AlreadyFriends" or "FriendListFull".
void AcceptInvitation(World& world, const std::string& dbid, const std::string& invitation);

void EndFriendship(World& world, const std::string& one, const std::string& other);
void ForgetFriends(World& world, const std::string& dbid);  // before he is deleted: his invitation goes too

}  // namespace Korrund
