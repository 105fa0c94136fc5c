#include "clientdll/match/RunningMatches.h"

#include "clientdll/World.h"
#include "clientdll/match/MatchRecord.h"

namespace Korrund {

std::map<std::string, MatchData> RunningMatches(World& world) {
    std::map<std::string, MatchData> playing;
    for (const std::string& id : world.All<MatchRecord>().Keys()) {
        const MatchRecord* match = world.All<MatchRecord>().Peek(id);
        if (!match || match->IsSettled()) continue;
        for (const Contestant& contestant : match->contestants)
            if (!contestant.dbid.empty() && !match->HasMissed(contestant, world.MatchTime()))
                playing[contestant.dbid] = {match->instance.matchId, match->instance.type, MatchServer};
    }
    return playing;
}

}  // namespace Korrund
