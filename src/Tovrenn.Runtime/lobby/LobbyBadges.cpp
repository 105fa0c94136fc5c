#include <algorithm>

#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/lobby/LobbyPresenter.h"
#include "Tovrenn.Runtime/lobby/bars/MiscMenuPresenter.h"

// The badges of the tabs and of the menu button.

namespace Korrund {

void LobbyPresenter::MarkNotificationsDirty() {
    notificationDirty_ = true;
    Refresh();
}

void LobbyPresenter::UpdateNotifications() {
    const MetaCardsData* collection = notificationDirty_ ? Session().cardManager()->GetCardsData() : nullptr;
    if (!collection) return;
    view->bottomBar->SetNewCardsCount(static_cast<int>(std::ranges::count_if(
        collection->cards, [](const MetaCard& card) { return card.isNew && card.rarity < RarityMode::Legendary; })));
    view->bottomBar->SetShopNewsCount(
        Session().questManager()->IsTrainingCompleted() ? Session().shopManager()->GetNewShopItems() : 0);
    notificationDirty_ = false;
}

void LobbyPresenter::UpdateFreeChest() {
    freeChestTimer_.Stop();
    const auto chest = Session().rewardManager()->GetReward(MetaRewardsData::FreeChest);
    const bool isThere = chest.staticId != 0 && Session().questManager()->IsTrainingCompleted();
    const double secondsLeft = chest.Eta().Seconds() - PluginManager::ServerTime().Seconds();
    view->bottomBar->SetFreeChestReady(isThere && secondsLeft < 0);
    if (isThere && secondsLeft >= 0) freeChestTimer_ = StartRoutine(WaitAndRefresh(secondsLeft + 1));
}

Routine LobbyPresenter::WaitAndRefresh(double seconds) {
    co_await RealSeconds(seconds);
    freeChestTimer_ = {};
    UpdateFreeChest();
}

// Each of the two external communities has a reward for joining it.
void LobbyPresenter::CheckCommuntiy() {
    view->topBar->SetHasCommunityReward(HasCommunityRewards(*Session().questManager()));
}

}  // namespace Korrund
