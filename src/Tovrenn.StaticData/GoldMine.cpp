#include "Tovrenn.StaticData/GoldMine.h"

#include <cmath>

namespace Korrund {

RECORD(GGoldMine)
RECORD(GGoldMineFeature)
RECORD(GoldMineEntry)
RECORD(GGoldMineConfig)

std::int32_t GGoldMine::GetTotalProduction(double seconds) const {
    const double full = std::nearbyint(farmTime);  // half to even, like the result
    return full > 0 ? static_cast<std::int32_t>(std::nearbyint(seconds / full * maxAmount)) : 0;
}

std::int32_t GGoldMine::GetHourlyProduction() const {
    return GetTotalProduction(3600);
}

}  // namespace Korrund
