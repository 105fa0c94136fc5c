/*
 * Applies RECORD to each struct declared in MatchObjects.h, from the small list rows to the object
 * types.
 */
#include "Tovrenn.StaticData/MatchObjects.h"

namespace Korrund {

RECORD(GMatchObjAttribute)
RECORD(BuffObj)
RECORD(GMatchTargetTable)
RECORD(GMatchObj)
RECORD(GMatchEntity)
RECORD(GMatchMobile)
RECORD(GMatchTitan)
RECORD(GMatchSupport)
RECORD(GMatchStatic)
RECORD(GMatchTower)
RECORD(GMatchFactory)
RECORD(GMatchConsumable)

}  // namespace Korrund
