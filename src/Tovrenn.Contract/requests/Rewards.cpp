/*
 * Applies RECORD to the bodies for chest slots and mails.
 */
#include "Tovrenn.Contract/requests/Rewards.h"

namespace Korrund {

RECORD(ChestSlotBody)
RECORD(DeleteMailBody)

}  // namespace Korrund
