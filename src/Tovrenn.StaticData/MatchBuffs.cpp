/*
 * Applies RECORD to each struct declared in MatchBuffs.h, including the nested Action; the enum
 * DropMode is not among them.
 */
#include "Tovrenn.StaticData/MatchBuffs.h"

namespace Korrund {

RECORD(LevelModifier)
RECORD(GMatchBuff)
RECORD(GMatchBuffTick)
RECORD(GMatchBuffAttribute)
RECORD(GMatchAttributesBuff)
RECORD(GMatchEventTickBuff::Action)
RECORD(GMatchEventTickBuff)
RECORD(GMatchInfectBuff)
RECORD(GMatchChargeBuff)
RECORD(GMatchDropBuff)
RECORD(GMatchStateBuff)
RECORD(GMatchAura)

}  // namespace Korrund
