#include <algorithm>

#include "FirebaseWrapper.Runtime/AdsManager.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/lobby/battle/BattlePresenter.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"

// The four chest slots and the free chest.

namespace Korrund {

void BattlePresenter::ConnectChests() {
    untilClosed += view->chestRow->onSelectSlot.Connect([this](int slot) { OnSlotSelected(slot); });
    untilClosed += view->chestRow->onDisplaySlot.Connect([this](int slot) { OnSlotDisplayed(slot); });
    untilClosed += view->freechest->onClick.Connect([this] { OnSlotSelected(MetaRewardsData::FreeChest); });
    untilClosed +=
        Corvane::AdsManager::onRewardedVideoAvailabilityChangedEvent().Connect([this](bool) { UpdateChestAdReward(); });
    UpdateChestAdReward();
}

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

void BattlePresenter::OnSlotDisplayed(int slot) {
    MetaRewardsData chests = Session().prefsManager()->RewardsData();
    if (!std::exchange(chests.rewards.at(static_cast<std::size_t>(slot)).displayed, true))
        Session().prefsManager()->SetRewardsData(std::move(chests));
}

void BattlePresenter::OnSlotSelected(int slot) {
    ShowChestOfSlot(chestPopup_, Context(), slot, [this] { UpdateRewardData(); });
}

void BattlePresenter::UpdateChestAdReward() {
    view->chestRow->SetAdRewardEnabled(IsChestVideoOffered(Context()) &&
                                       !Session().shopManager()->IsAdPlacementCapped(AdPlacements::ChestTime));
}

}  // namespace Korrund
