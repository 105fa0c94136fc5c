#pragma once

#include <string_view>

namespace Korrund {

struct RewardResult;

// Logs one event for each chest and each item of the bundle. `source` is the feature that granted it: "reward",
// "quest".
void LogRewardAnalytics(const RewardResult& result, std::string_view source);

}  // namespace Korrund
