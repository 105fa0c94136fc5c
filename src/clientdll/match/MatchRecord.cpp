#include "clientdll/match/MatchRecord.h"

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "clientdll/match/MatchNumbers.h"
#include "clientdll/match/MatchOrder.h"

namespace Korrund {

RECORD(DeckCard)
RECORD(Contestant)
RECORD(MatchOrder)
RECORD(BotSkill)
RECORD(Range)
RECORD(BotNumbers)
RECORD(MatchNumbers)
RECORD(MatchGains)
RECORD(MatchWatcher)
RECORD(MatchRecord)
RECORD(MatchSeat)

const GCard& Contestant::Hero() const {
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(deck[0].id);
    if (!card || !StaticDataManager::GetEntityComponent<GMatchTitan>(card->matchObj))
        throw Error(data.name + " has no hero");
    return *card;
}

EMatchType MatchRecord::Type() const {
    EMatchType type = EMatchType::none;
    ParseEnum(instance.type, type);
    return type;
}

}  // namespace Korrund
