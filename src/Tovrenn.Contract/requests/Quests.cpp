/*
 * Applies RECORD to the bodies and results of the quest requests.
 */
#include "Tovrenn.Contract/requests/Quests.h"

namespace Korrund {

RECORD(ConsumeQuestBody)
RECORD(SkipQuestBody)
RECORD(ConsumeQuestResultData)
RECORD(ConsumeWarPassStepBody)
RECORD(ConsumeWarPassChestBody)

}  // namespace Korrund
