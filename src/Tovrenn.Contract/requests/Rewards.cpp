#include "Tovrenn.Contract/requests/Rewards.h"

namespace Korrund {

RECORD(PayRewardConsumeBody)
RECORD(DeleteMailBody)

}  // namespace Korrund
