/*
 * Applies RECORD to the bodies and the result for the pass.
 */
#include "Tovrenn.Contract/requests/WarPass.h"

namespace Korrund {

RECORD(WarPassBody)
RECORD(BuyWarPassBody)
RECORD(WarChestResult)

}  // namespace Korrund
