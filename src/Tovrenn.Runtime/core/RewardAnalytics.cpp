/*
 * Flattens a reward bundle into analytics events, chests with their contents first and then the
 * items that lie outside any chest.
 */
#include "Tovrenn.Runtime/core/RewardAnalytics.h"

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/RewardResult.h"

namespace Korrund {

void LogRewardAnalytics(const RewardResult& result, std::string_view source) {
    // A null chest marks an item outside a chest, whose event then carries no chest_id.
    const auto logItem = [&](const RewardItem& item, const RewardChest* chest) {
        Params parameters{{AnalyticsManager::ParameterItemId, std::to_string(item.id)},
                          {AnalyticsManager::ParameterQuantity, item.amount},
                          {"source", source},
                          {"source_id", std::to_string(result.id)}};
        if (chest) parameters.Set("chest_id", std::to_string(chest->id));
        AnalyticsManager::LogEvent("reward", parameters.Set("global", item.global ? "True" : "False"));
    };
    // Two chests with three items each and one loose item give two "chest_open" and seven "reward"
    // events.
    for (const RewardChest& chest : result.chests) {
        AnalyticsManager::LogEvent("chest_open", AnalyticsManager::ParameterItemId, std::to_string(chest.id));
        for (const RewardItem& item : chest.items) logItem(item, &chest);
    }
    for (const RewardItem& item : result.items) logItem(item, nullptr);
}

}  // namespace Korrund
