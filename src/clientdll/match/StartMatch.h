#pragma once

#include <array>
#include <string>
#include <vector>

#include "clientdll/Registered.h"
#include "clientdll/match/MatchRecord.h"

namespace Korrund {

class World;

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

// ON_MATCH_BEGUN(TakeTickets) lets `void TakeTickets(World&, const MatchRecord&)` hear of every match that is started.
struct BegunMatchListener {
    void (*hear)(World& world, const MatchRecord& match);
};
#define ON_MATCH_BEGUN(function) \
    static const ::Korrund::Registered<::Korrund::BegunMatchListener> onBegun##function({function});

// A match between plain bots of a league, for spectators.
MatchPlan BotsOnly(World& world, MatchKind kind, int medals);

}  // namespace Korrund
