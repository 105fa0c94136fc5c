#pragma once

#include <array>
#include <string>
#include <vector>

#include "clientdll/Registered.h"
#include "clientdll/match/MatchRecord.h"

namespace Korrund {

class World;
struct Player;

struct MatchKind {
    EMatchType type = EMatchType::Ranking;
    EntityId eventId = 0;  // event whose rules apply; duels may have one too
    std::string eventGuid{};

    bool operator==(const MatchKind&) const = default;
    FIELDS(MatchKind, type, eventId, eventGuid)
};

struct MatchPlan {
    MatchKind kind;
    // The known players, at least one in team 0, made by MakeContestant. Suitable simulated players take the other
    // seats.
    std::array<std::vector<Contestant>, 2> teams;
    bool optInKi = false;  // plain bots take the other seats, and are shown as bots
    EntityId mapId = 0;    // 0: a map of the event, of duels or of the league
};

// Starts a match of any type, inside a change of the world. The phone of each real player enters it by itself, even if
// it comes online later. Throws an Error when a contestant can't play.
const MatchRecord& StartMatch(World& world, MatchPlan plan);

// A phone of this player has entered the match in which he has a seat. The match counts for him only then.
void NoteArrival(World& world, const std::string& dbid);

// ON_MATCH_ENTERED(TakeTicket) calls `void TakeTicket(World&, const MatchRecord&, Player&)` once for each real player
// and match, when his phone enters it.
struct EnteredMatchListener {
    void (*hear)(World& world, const MatchRecord& match, Player& player);
};
#define ON_MATCH_ENTERED(function) \
    static const ::Korrund::Registered<::Korrund::EnteredMatchListener> onEntered##function({function});

// A match between plain bots of a league, for spectators.
MatchPlan BotsOnly(World& world, MatchKind kind, int medals);

}  // namespace Korrund
