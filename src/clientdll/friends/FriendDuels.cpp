#include "clientdll/friends/FriendDuels.h"

#include "Tovrenn.Contract/requests/Friends.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Connection.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/clans/MatchRequests.h"
#include "clientdll/friends/Friendship.h"
#include "clientdll/match/Contestants.h"
#include "clientdll/match/MatchSearch.h"
#include "clientdll/match/RunningMatches.h"
#include "clientdll/population/Population.h"
#include "clientdll/population/Presence.h"

namespace Korrund {

struct FriendChallenge {  // An open challenge, by the challenger's dbid.
    std::string challenged, token;
    std::int64_t until = 0;  // milliseconds since 1970
    FIELDS(FriendChallenge, challenged, token, until)
};
RECORD(FriendChallenge)

namespace {

constexpr double ChallengeTendedEvery = 2;  // seconds

bool CanDuel(World& world, const std::string& dbid) {
    return PresenceOf(world, dbid).isOnline && !RunningMatches(world).contains(dbid);
}

bool IsFreeForDuel(World& world, const std::string& dbid) {
    return CanDuel(world, dbid) && !IsSearching(world, dbid) && !world.All<FriendChallenge>().Has(dbid) &&
           MatchRequestOf(world, dbid).token.empty();
}

// Waits until the challenge is gone, and then enters the match if there is one.
void WaitForDuel(Call& call, const std::string& challenger) {
    const std::string& me = call.Me().document.dbid;
    if (FindInhabitant(call.world, me)) return Require(IsFreeForDuel(call.world, me));
    Require(EnterWait(call.Phone()));
    EndSearch(call.world, me);  // a search that was cancelled a moment ago
    ReportPresence(call.world, me, true);
    WaitWhile(call.Phone(), [challenger](World& world) { return world.All<FriendChallenge>().Has(challenger); },
              {std::string(Requests::RequestFriendDuel.name), "NoDuel"});
}

std::string ChallengerWith(Call& call, const std::string& token) {
    const std::string& me = call.Me().document.dbid;
    for (const std::string& other : FriendsOf(call.world, me))
        if (!token.empty() && DuelToken(call.world, other, me) == token) return other;
    throw Refusal("there is no duel request with this token");
}

void TendChallenge(World& world, const std::string& challenger) {
    const FriendChallenge* open = world.All<FriendChallenge>().Peek(challenger);
    if (!open) return;
    if (world.Now().milliseconds >= open->until || !CanDuel(world, challenger) || !CanDuel(world, open->challenged))
        return WithdrawFriendDuel(world, challenger);
    Schedule(world, "TendChallenge", challenger, world.Now().AddSeconds(ChallengeTendedEvery));
}
DUE_WORK(TendChallenge)

// --- simulated friends

void AnswerChallenge(World& world, const std::string& challenger) {
    const FriendChallenge* open = world.All<FriendChallenge>().Peek(challenger);
    if (!open || !FindInhabitant(world, open->challenged)) return;
    // Accepting is refused while the challenger uses another app, so it is repeated until the challenge ends.
    Schedule(world, "AnswerChallenge", challenger, world.Now().AddSeconds(ChallengeTendedEvery));
    ActAs(world, std::string(open->challenged), Requests::AcceptFriendDuel.name, BodyText(open->token));
}
DUE_WORK(AnswerChallenge)

void ChallengePerson(World& world, const std::string& dbid) {
    std::vector<std::string> friends = FriendsOf(world, dbid);
    std::erase_if(friends,
                  [&](const auto& one) { return !FindInhabitant(world, one) || !PresenceOf(world, one).isOnline; });
    if (!friends.empty() && !IsQuiet(world))
        ActAs(world, world.Dice().OneOf(friends), Requests::RequestFriendDuel.name, BodyText(dbid));
}
DUE_WORK(ChallengePerson)

// Only while the player is online.
Time PlanChallenge(World& world, Player& player) {
    const std::string& dbid = player.document.dbid;
    if (ScheduledFor(world, "ChallengePerson", dbid) != Never || FriendsOf(world, dbid).empty() ||
        FindInhabitant(world, dbid) || IsQuiet(world))
        return Never;
    const FriendNumbers& numbers = ServerNumbers<FriendNumbers>();
    const Time due = world.Now().AddSeconds(world.Dice().Between(numbers.leastChallenge, numbers.mostChallenge));
    Schedule(world, "ChallengePerson", dbid, due);
    return due;
}
CATCH_UP(PlanChallenge)

}  // namespace

ON_SEARCH_ENDED(WithdrawFriendDuel)

void ChallengeFriend(Call& call, const std::string& friendId) {
    World& world = call.world;
    const std::string& me = call.Me().document.dbid;
    const FriendNumbers& numbers = ServerNumbers<FriendNumbers>();
    Require(AreFriends(world, me, friendId) && IsFreeForDuel(world, friendId));
    WaitForDuel(call, me);
    world.All<FriendChallenge>().Add(me) = {friendId, world.RandomId(),
                                            world.Now().AddSeconds(numbers.duelSeconds).milliseconds};
    Schedule(world, "TendChallenge", me, world.Now().AddSeconds(ChallengeTendedEvery));
    if (FindInhabitant(world, friendId))
        Schedule(world, "AnswerChallenge", me,
                 world.Now().AddSeconds(world.Dice().Between(numbers.leastAccept, numbers.mostAccept)));
}

void AcceptChallenge(Call& call, const std::string& token) {
    World& world = call.world;
    const std::string challenger = ChallengerWith(call, token);
    Require(CanDuel(world, challenger));
    RequireAtHand(world, challenger);
    WaitForDuel(call, challenger);
    WithdrawFriendDuel(world, challenger);
    StartMatch(
        world,
        {.kind = {EMatchType::FriendDuel},
         .teams = {{{MakeContestant(world, *world.players.Peek(challenger))}, {MakeContestant(world, call.Me())}}}});
}

void DeclineChallenge(Call& call, const std::string& token) {
    WithdrawFriendDuel(call.world, ChallengerWith(call, token));
}

void WithdrawFriendDuel(World& world, const std::string& challenger) {
    if (world.All<FriendChallenge>().Has(challenger)) world.All<FriendChallenge>().Remove(challenger);
}

std::string DuelToken(World& world, const std::string& challenger, const std::string& challenged) {
    const FriendChallenge* open = world.All<FriendChallenge>().Peek(challenger);
    return open && open->challenged == challenged ? open->token : "";
}

}  // namespace Korrund
