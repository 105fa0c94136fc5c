/*
 * Turns a phone's requests about friends into calls on the friendship and duel modules, and fills
 * the friends' rows of the player's document. The request handlers hold little logic: they pass on
 * the caller's dbid or the whole call, and answer Accepted once the work has returned. AddFriends
 * is the reading side, which joins ranking, clan, presence and duel tokens into one row for a
 * friend.
 */
#include "Tovrenn.Contract/requests/Friends.h"

#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/clans/Members.h"
#include "clientdll/friends/FriendDuels.h"
#include "clientdll/friends/Friendship.h"
#include "clientdll/match/RunningMatches.h"
#include "clientdll/population/Presence.h"
#include "clientdll/rankings/Rankings.h"

namespace Korrund {
namespace {

Reply<std::string> CreateFriendsInviteId(Call& call) {
    return InvitationOf(call.world, call.Me().document.dbid);
}
REQUEST(CreateFriendsInviteId)

Reply<> InviteFriend(Call& call, const std::string& invitation) {
    // The caller is the one who accepts here; the invitation is a text such as
    // CreateFriendsInviteId returns.
    AcceptInvitation(call.world, call.Me().document.dbid, invitation);
    return Accepted();
}
REQUEST(InviteFriend)

Reply<> EreaseFriend(Call& call, const std::string& friendId) {
    if (!AreFriends(call.world, call.Me().document.dbid, friendId)) return Refused();
    EndFriendship(call.world, call.Me().document.dbid, friendId);
    return Accepted();
}
REQUEST(EreaseFriend)

Reply<> RequestFriendDuel(Call& call, const std::string& friendId) {
    ChallengeFriend(call, friendId);
    return Accepted();
}
REQUEST(RequestFriendDuel)

Reply<> AcceptFriendDuel(Call& call, const std::string& token) {
    AcceptChallenge(call, token);
    return Accepted();
}
REQUEST(AcceptFriendDuel)

Reply<> RejectFriendDuel(Call& call, const std::string& token) {
    DeclineChallenge(call, token);
    return Accepted();
}
REQUEST(RejectFriendDuel)

// Adds the player's friends. The match that a friend plays is visible only within a clan.
void AddFriends(World& world, const Player& player, PlayerDocument& document) {
    const std::string& me = player.document.dbid;
    const std::vector<std::string> friends = FriendsOf(world, me);
    if (friends.empty()) return;
    const Belonging own = BelongingOf(world, me);
    std::map<std::string, MatchData> matches = RunningMatches(world);
    std::map<const Clan*, ClanProfilData> clans;
    for (const std::string& id : friends) {
        const Player* who = world.players.Peek(id);
        if (!who) continue;
        // Added after the null test, so that an id without a player leaves no empty row.
        FriendData& row = document.friends.emplace_back();
        // Fills just the LeaderboardData part of the row; the lines below set fields that
        // FriendData adds.
        static_cast<LeaderboardData&>(row) = RowOf(world, *who);
        AddClanToRow(world, row, clans);
        row.online = PresenceOf(world, id).isOnline;
        // The two tokens differ in direction: the first is for the player and then the friend, the
        // second the reverse.
        row.reqmatchtoken = DuelToken(world, me, id);
        row.recmatchtoken = DuelToken(world, id, me);
        // A friend of the same clan who plays no match gets an empty MatchData, because operator[]
        // inserts one. Testing row.clan first keeps friends without a clan out.
        if (own.IsValid() && row.clan && row.clan->id == own.ClanId()) row.clanmember->match = matches[id];
    }
}
DOCUMENT_PART(AddFriends)

}  // namespace
}  // namespace Korrund
