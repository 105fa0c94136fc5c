#include "Tovrenn.StaticData/StepRewards.h"

namespace Korrund {

RECORD(StepRewards)

}  // namespace Korrund
