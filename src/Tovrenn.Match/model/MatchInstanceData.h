#pragma once

#include <cstdint>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Fields.h"

struct DllMatchInstanceData;

namespace Korrund {

// What is known of a match before anybody has joined it.
struct MatchInstanceData {
    std::uint64_t matchId = 0;
    std::string type;  // the name of an EMatchType
    EntityId mapId = 0;
    EntityId leagueId = 0;
    bool optInKi = false;  // bots are named as such
    EntityId eventId = 0;
    std::string eventGuid;

    MatchInstanceData() = default;
    explicit MatchInstanceData(const DllMatchInstanceData& native);

    FIELDS(MatchInstanceData, matchId, type, mapId, leagueId, optInKi, eventId, eventGuid)
};

}  // namespace Korrund
