#include <algorithm>

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/lobby/battle/BattlePresenter.h"

// The four chest slots and the free chest.

namespace Korrund {

void BattlePresenter::UpdateRewardData() {
    PlayerPrefsManager& preferences = *Session().prefsManager();
    MetaRewardsData chests = Session().rewardManager()->GetRewards();
    // Only this device knows whose arrival the player has seen.
    for (std::size_t slot = 0; slot < chests.rewards.size(); slot++) {
        const MetaReward& before = preferences.RewardsData().rewards[slot];
        if (!chests.rewards[slot].IsEmpty()) chests.rewards[slot].displayed = !before.IsEmpty() && before.displayed;
    }
    const auto count = std::ranges::count(chests.ChestSlots(), false, &MetaReward::IsEmpty);
    Corvane::AnalyticsManager::SetUserProperty("chest_count", std::to_string(count));
    view->SetRewards(chests);
    preferences.SetRewardsData(std::move(chests));
}

}  // namespace Korrund
