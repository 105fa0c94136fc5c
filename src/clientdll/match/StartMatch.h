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
    EntityId eventId = 0;  // whose rules hold; a duel may have some too
    std::string eventGuid{};

    bool operator==(const MatchKind&) const = default;
    FIELDS(MatchKind, type, eventId, eventGuid)
};

struct MatchPlan {
    MatchKind kind;
    // Who is to play, at least one in team 0: MakeContestant makes them. Inhabitants who suit him take the other seats.
    std::array<std::vector<Contestant>, 2> teams;
    bool optInKi = false;  // plain bots take them, and are named as such
    EntityId mapId = 0;    // 0: one of the event's, the duels' or the league's
};

// Starts a match of any type, inside a change of the world. The phone of each person in it enters it by itself, also
// one that comes back later. An Error when somebody can't play.
const MatchRecord& StartMatch(World& world, MatchPlan plan);

// ON_MATCH_BEGUN(TakeTickets) lets `void TakeTickets(World&, const MatchRecord&)` hear of every match that is started.
struct BegunMatchListener {
    void (*hear)(World& world, const MatchRecord& match);
};
#define ON_MATCH_BEGUN(function) \
    static const ::Korrund::Registered<::Korrund::BegunMatchListener> onBegun##function({function});

// Plain bots of a league among themselves, for those who watch.
MatchPlan BotsOnly(World& world, MatchKind kind, int medals);

}  // namespace Korrund
