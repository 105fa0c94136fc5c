#pragma once

#include <cstdint>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Fields.h"

struct DllMatchInstanceData;

namespace Korrund {

// The data of a match before its players have joined.
struct MatchInstanceData {
    std::uint64_t matchId = 0;
    std::string type;  // the name of an EMatchType
    EntityId mapId = 0;
    EntityId leagueId = 0;
    bool optInKi = false;  // bots are shown as bots
    EntityId eventId = 0;
    std::string eventGuid;

    MatchInstanceData() = default;
    explicit MatchInstanceData(const DllMatchInstanceData& native);

    FIELDS(MatchInstanceData, matchId, type, mapId, leagueId, optInKi, eventId, eventGuid)
};

}  // namespace Korrund
