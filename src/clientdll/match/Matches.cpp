#include "clientdll/match/Matches.h"

#include "Tovrenn.Contract/requests/Matches.h"
#include "clientdll/Connection.h"
#include "clientdll/Player.h"
#include "clientdll/World.h"
#include "clientdll/match/PhoneMatch.h"
#include "clientdll/match/SettleMatch.h"
#include "clientdll/match/StartMatch.h"
#include "clientdll/match/Watching.h"
#include "clientdll/population/Presence.h"

namespace Korrund {
namespace {

void ShowAsItStands(Connection& connection) {
    connection.match->CatchUp(connection.Servers().MatchTime());
    connection.Tell([match = connection.match] { match->Show(); });
    connection.EnterState("match");
}

void NoteWhoIsAway(World& world, PhoneMatch& match) {
    const std::vector<Contestant>& contestants = match.Match().Record().contestants;
    for (std::size_t seat = 0; seat < contestants.size(); seat++)
        if (contestants[seat].IsPerson() && seat != match.Seat())
            match.SetOnline(seat, PresenceOf(world, contestants[seat].dbid).isOnline);
}

// Leaves the match on this phone. For others it goes on, unless no phone can compute it.
void GiveUpFollowing(Connection& connection, std::uint64_t matchId, const std::exception& error) {
    connection.Warn(error.what());
    const bool isSpectator = connection.match && !connection.match->Seat();
    CloseMatch(connection);
    connection.EnterState("lobby");
    connection.After(0, [&world = connection.Servers(), matchId] { SettleEvenIfAbandoned(world, matchId, 0); });
    if (isSpectator) connection.PushRefusal(Requests::RequestSpectate.name, "MatchOver");
}

// The first phone that gets here settles the match for all.
void ShowResult(Connection& connection) {
    if (!connection.match) return;
    World& world = connection.Servers();
    PhoneMatch& match = *connection.match;
    if (match.Seat()) NoteArrival(world, match.Match().Record().contestants[*match.Seat()].dbid);
    const std::vector<MatchGains> gains = SettleMatch(world, match.Match());
    MatchResultData result = ResultOf(match.Match());
    if (const std::optional<std::size_t> seat = match.Seat()) {
        result.players[*seat].isHuman = true;
        if (*seat < gains.size()) {
            result.rewards = gains[*seat].rewards;
            result.masteryXp = gains[*seat].masteryXp;
            result.masteryXpBoost = gains[*seat].masteryXpBoost;
        }
        const std::string& dbid = match.Match().Record().contestants[*seat].dbid;
        LeaveSeat(world, dbid, match.Id());
        if (match.HasGivenUp()) {  // practice has no loser
            CloseMatch(connection);
            return connection.EnterState("lobby");
        }
    }
    match.result = std::move(result);
    connection.Tell([match = connection.match] { match->TellResult(); });
    connection.EnterState("matchresult");
}

}  // namespace

void EnterMatch(Connection& connection, std::shared_ptr<PhoneMatch> match) {
    CloseMatch(connection);
    connection.match = std::move(match);
    NoteWatchers(connection);
    ShowAsItStands(connection);
}

bool TakeSeat(Connection& connection) {
    World& world = connection.Servers();
    const Player* me = connection.Me();
    const MatchSeat* seat = me ? world.All<MatchSeat>().Peek(me->document.dbid) : nullptr;
    if (!seat || seat->match == connection.lastMatch) return false;
    const MatchRecord* match = world.All<MatchRecord>().Peek(std::to_string(seat->match));
    if (!match || match->HasMissed(match->contestants[seat->seat], world.MatchTime())) return false;
    connection.lastMatch = seat->match;
    try {
        EnterMatch(connection, std::make_shared<PhoneMatch>(world.MatchCourses(), *match, seat->seat));
        connection.After(0, [&world, dbid = me->document.dbid] { NoteArrival(world, dbid); });
    } catch (const std::exception& error) {  // a match that can't be computed must not keep the player out of the game
        GiveUpFollowing(connection, connection.lastMatch, error);
    }
    return true;
}

void RunMatch(Connection& connection) {
    const std::shared_ptr<PhoneMatch> match = connection.match;  // keeps it alive: a callback may close it
    if (!match || connection.State() != "match") return;
    try {
        const Time now = connection.Servers().MatchTime();
        NoteWhoIsAway(connection.Servers(), *match);
        if (match->HasSlept(now))
            ShowAsItStands(connection);
        else if (match->Run(now))
            connection.After(0, [&connection] { ShowResult(connection); });
    } catch (const std::exception& error) {
        GiveUpFollowing(connection, match->Id(), error);
    }
}

void CloseMatch(Connection& connection) {
    if (!connection.match) return;
    if (!connection.match->Seat()) StopWatching(connection, connection.match->Id());
    connection.Tell([match = std::exchange(connection.match, nullptr)] { match->Hide(); });
}

}  // namespace Korrund
