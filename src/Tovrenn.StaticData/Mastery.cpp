/*
 * Applies RECORD to each of the seven structs declared in Mastery.h.
 */
#include "Tovrenn.StaticData/Mastery.h"

namespace Korrund {

RECORD(MasteryAttributeOverride)
RECORD(GMatchMasteryConfig)
RECORD(MasteryLevel)
RECORD(GMatchMasteryLevels)
RECORD(MasteryLevelBadge)
RECORD(MasteryLevelOverride)
RECORD(GMatchMastery)

}  // namespace Korrund
