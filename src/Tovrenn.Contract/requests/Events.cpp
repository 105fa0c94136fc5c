/*
 * Applies RECORD to the event filter, reward, chest and request types.
 */
#include "Tovrenn.Contract/requests/Events.h"

namespace Korrund {

RECORD(EventFilter)
RECORD(ConsumeEventRewardBody)
RECORD(ConsumeEventChestBody)
RECORD(CollectEventRewardResponse)
RECORD(RequestEventBody)

}  // namespace Korrund
