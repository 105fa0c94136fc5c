#include "clientdll/friends/Friendship.h"

#include <algorithm>

#include "clientdll/Digest.h"
#include "clientdll/Player.h"
#include "clientdll/Refusal.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/economy/Counting.h"
#include "clientdll/friends/FriendDuels.h"
#include "clientdll/population/Population.h"

namespace Korrund {

RECORD(FriendNumbers)

struct FriendList {  // A player's friends, by his dbid.
    std::vector<std::string> friends;
    std::string invitation;            // empty until he requests it
    std::vector<std::string> invited;  // all players who have ever counted for his quests
    FIELDS(FriendList, friends, invitation, invited)
};
RECORD(FriendList)

struct FriendInvitation {  // An invitation, by its identifier.
    std::string inviter;
    FIELDS(FriendInvitation, inviter)
};
RECORD(FriendInvitation)

std::vector<std::string> FriendsOf(World& world, const std::string& dbid) {
    const FriendList* list = world.All<FriendList>().Peek(dbid);
    return list ? list->friends : std::vector<std::string>();
}

bool AreFriends(World& world, const std::string& one, const std::string& other) {
    return std::ranges::count(FriendsOf(world, one), other) > 0;
}

// Invitations of simulated players are the same in every world, like their names, so that tests can use them.
std::string InvitationOf(World& world, const std::string& dbid) {
    constexpr std::size_t digits = 32;
    FriendList& list = world.All<FriendList>().Add(dbid);
    if (list.invitation.empty()) {
        list.invitation = (FindInhabitant(world, dbid) ? Digest("invitation " + dbid) : Secret()).substr(0, digits);
        world.All<FriendInvitation>().Add(list.invitation).inviter = dbid;
    }
    return list.invitation;
}

void AcceptInvitation(World& world, const std::string& dbid, const std::string& invitation) {
    const FriendInvitation* found = world.All<FriendInvitation>().Peek(invitation);
    Require(found, "InviteUnknown");
    const std::string inviter = found->inviter;
    Require(inviter != dbid, "InviteOwn");
    Require(!AreFriends(world, dbid, inviter), "AlreadyFriends");
    for (const auto& [one, other] : {std::pair(dbid, inviter), std::pair(inviter, dbid)}) {
        std::vector<std::string>& friends = world.All<FriendList>().Add(one).friends;
        Require(std::ssize(friends) < ServerNumbers<FriendNumbers>().most, "FriendListFull");
        friends.push_back(other);
    }
    std::vector<std::string>& invited = world.All<FriendList>().Add(inviter).invited;
    if (std::ranges::count(invited, dbid) > 0) return;
    invited.push_back(dbid);
    Count(world, *world.players.Find(inviter), Action::InviteFriend);
}

void EndFriendship(World& world, const std::string& one, const std::string& other) {
    for (const auto& [who, whom] : {std::pair(one, other), std::pair(other, one)}) {
        std::erase(world.All<FriendList>().Add(who).friends, whom);
        if (!DuelToken(world, who, whom).empty()) WithdrawFriendDuel(world, who);
    }
}

void ForgetFriends(World& world, const std::string& dbid) {
    for (const std::string& other : FriendsOf(world, dbid)) EndFriendship(world, dbid, other);
    if (const FriendList* list = world.All<FriendList>().Peek(dbid); list && !list->invitation.empty())
        world.All<FriendInvitation>().Remove(list->invitation);
}

}  // namespace Korrund
