/*
 * Gives each record type of Items.h its RECORD line, in the order of declaration; a new type
 * belongs in both files.
 */
#include "Tovrenn.StaticData/Items.h"

namespace Korrund {

RECORD(DropTable)
RECORD(AmountTable)
RECORD(WeightData)
RECORD(RangeData)
RECORD(GItem)
RECORD(GItemStorage)
RECORD(GChest)
RECORD(GRandomChest)
RECORD(GFortuneChest)
RECORD(GCycleChest)
RECORD(GItemCylce)
RECORD(GCard)
RECORD(GCardSkin)
RECORD(GAchievement)
RECORD(GDailyBonus)
RECORD(GDailyReward)
RECORD(GDailyRewardFeature)
RECORD(GMatchMasteryFeature)

}  // namespace Korrund
