/*
 * Computes what a gold mine yields from the seconds that have passed, its capacity and its filling
 * time. GetGold builds on GetDuration and GetCapacity, which apply the bonus of the pass.
 */
#include "Tovrenn.StaticData/GoldMine.h"

#include <algorithm>
#include <cmath>

#include "base/ReadNumber.h"

namespace Korrund {

RECORD(GGoldMine)
RECORD(GGoldMineFeature)
RECORD(GoldMineEntry)
RECORD(GGoldMineConfig)

std::int32_t GGoldMine::GetTotalProduction(double seconds) const {
    const double full = std::nearbyint(farmTime);  // rounded half to even, like the result
    // Not capped at maxAmount: with 100 per 7200 seconds, 14400 seconds give 200.
    return full > 0 ? static_cast<std::int32_t>(std::nearbyint(seconds / full * maxAmount)) : 0;
}

std::int32_t GGoldMine::GetHourlyProduction() const {
    return GetTotalProduction(3600);
}

std::int64_t GGoldMine::GetLifetime() const {
    const auto tag = std::ranges::find_if(
        Tags, [](const GTag& tag) { return tag.Tag.find("max_mining_time") != std::string::npos; });
    if (IsEmpty() || tag == Tags.end()) return 0;
    // Without a colon, npos + 1 wraps to 0 and the whole tag is parsed; text that isn't a number
    // gives 0.
    const std::string_view milliseconds = std::string_view(tag->Tag).substr(tag->Tag.find(':') + 1);
    return ReadNumber<std::int64_t>(milliseconds).value_or(0);
}

std::int32_t GGoldMine::GetCapacity(bool isPremium) const {
    return static_cast<std::int32_t>((isPremium ? battlepassBonus : 1.f) * static_cast<float>(maxAmount));
}

std::int32_t GGoldMine::GetDuration(bool isPremium) const {
    return static_cast<std::int32_t>(std::nearbyint(farmTime) * (isPremium ? static_cast<double>(battlepassBonus) : 1));
}

std::int32_t GGoldMine::GetGold(double seconds, bool isPremium) const {
    const std::int32_t duration = GetDuration(isPremium);
    if (IsEmpty() || duration <= 0) return 0;
    // A full mine stops growing, and negative times count as 0.
    return static_cast<std::int32_t>(std::clamp(seconds / duration, 0.0, 1.0) * GetCapacity(isPremium));
}

}  // namespace Korrund
