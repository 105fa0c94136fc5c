/*
 * Applies RECORD to the quest records whose fields the header lists.
 */
#include "Tovrenn.StaticData/Quests.h"

namespace Korrund {

RECORD(GQuestReward)
RECORD(GQuest)
RECORD(GConditionalRewardQuest)
RECORD(QuestEntry)
RECORD(HeroQuestEntry)
RECORD(HeroQuestList)
RECORD(GQuestList)

}  // namespace Korrund
