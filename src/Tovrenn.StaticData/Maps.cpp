/*
 * Applies RECORD to each struct declared in Maps.h, including the nested Unit.
 */
#include "Tovrenn.StaticData/Maps.h"

namespace Korrund {

RECORD(GMatchMap)
RECORD(MapObj)
RECORD(CardDecks)
RECORD(GMatchAi)
RECORD(GMatchAiFTUE)
RECORD(GMatchAiPVP)
RECORD(GMatchActionSpawnUnit::Unit)
RECORD(GMatchActionSpawnUnit)
RECORD(GMatchSkin)

}  // namespace Korrund
