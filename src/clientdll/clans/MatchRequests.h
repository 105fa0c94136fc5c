#pragma once

#include <string>
#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"
#include "clientdll/match/StartMatch.h"

// Requests for matches within a clan. A phone waits in "requestmatch" while its player has a place in a request; the
// match begins when all places are taken.

namespace Korrund {

class Call;

struct OpenRequest {  // An open request, by its token.
    struct Place {
        std::string member;
        std::uint32_t team = 0;
        FIELDS(Place, member, team)
    };

    std::string clan;
    MatchKind kind;
    EntityId mapId = 0;  // 0: one of the event's maps
    std::string text;
    std::int64_t time = 0;  // milliseconds since 1970
    std::vector<Place> places;
    FIELDS(OpenRequest, clan, kind, mapId, text, time, places)

    bool HasRoomIn(std::uint32_t team) const;  // partners in an event are all in team 0
    bool IsFull() const { return !HasRoomIn(0) && !HasRoomIn(1); }
};

// Both remove the caller from his previous request, and throw a Refusal when he can't play now.
void PostMatchRequest(Call& call, MatchKind kind, EntityId mapId, std::string text);
void JoinMatchRequest(Call& call, const std::string& token, EMatchType type, std::uint32_t team);

void WithdrawMatchRequest(World& world, const std::string& dbid);        // does nothing when he is in no request
MatchRequestData MatchRequestOf(World& world, const std::string& dbid);  // empty when he is in no request

bool HasPerson(World& world, const OpenRequest& request);  // true when a real player has a place in it

// Replaces the text of the chat message about a running match, if there is one. A message without text isn't shown.
void EndMatchNotice(World& world, std::uint64_t matchId, const std::string& text = {});

}  // namespace Korrund
