#include <algorithm>

#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/lobby/LobbyPresenter.h"

// What the tabs and the menu's button tell of.

namespace Korrund {

void LobbyPresenter::MarkNotificationsDirty() {
    notificationDirty_ = true;
    Refresh();
}

void LobbyPresenter::UpdateNotifications() {
    const MetaCardsData* collection = notificationDirty_ ? Session().cardManager()->GetCardsData() : nullptr;
    if (!collection) return;
    constexpr int heroRarity = 4;
    view->bottomBar->SetNewCardsCount(
        static_cast<int>(std::ranges::count_if(collection->cards, [](const MetaCard& card) {
            return card.isNew && static_cast<int>(card.rarity) < heroRarity;
        })));
    notificationDirty_ = false;
}

void LobbyPresenter::UpdateFreeChest() {
    constexpr int freeChestSlot = 4;
    freeChestTimer_.Stop();
    const auto chest = Session().rewardManager()->GetReward(freeChestSlot);
    const bool isThere = chest.staticId != 0 && Session().questManager()->IsTrainingCompleted();
    const double now = PluginManager::ServerTime().Seconds();
    const double secondsLeft = static_cast<double>(chest.creationDate) / 1000 + chest.consumeCooldown - now;
    view->bottomBar->SetFreeChestReady(isThere && secondsLeft < 0);
    if (isThere && secondsLeft >= 0) freeChestTimer_ = StartRoutine(WaitAndRefresh(secondsLeft + 1));
}

Corvane::Routine LobbyPresenter::WaitAndRefresh(double seconds) {
    co_await Corvane::RealSeconds(seconds);
    freeChestTimer_ = {};
    UpdateFreeChest();
}

// Each of the two communities rewards who joins it.
void LobbyPresenter::CheckCommuntiy() {
    IQuestManager& quests = *Session().questManager();
    const bool hasJoinedBoth =
        quests.IsAchievementCompleted("DiscordSubscribe") && quests.IsAchievementCompleted("FacebookSubscribe");
    view->topBar->SetHasCommunityReward(quests.IsTrainingCompleted() && !hasJoinedBoth);
}

}  // namespace Korrund
