/*
 * Holds the RECORD lines for the clan types declared in Clans.h.
 */
#include "Tovrenn.StaticData/Clans.h"

namespace Korrund {

RECORD(ClanLevelDef)
RECORD(GClanSupply)
RECORD(GClanConfig)
RECORD(BadgeSymbolEntry)
RECORD(BadgeFrameEntry)
RECORD(GClanLevel)

}  // namespace Korrund
