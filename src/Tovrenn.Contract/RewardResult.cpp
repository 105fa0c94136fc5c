/*
 * Holds the RECORD lines of granted rewards and their chests.
 */
#include "Tovrenn.Contract/RewardResult.h"

namespace Korrund {

RECORD(RewardItem)
RECORD(RewardChest)
RECORD(RewardResult)
RECORD(RewardRPCResult)

}  // namespace Korrund
