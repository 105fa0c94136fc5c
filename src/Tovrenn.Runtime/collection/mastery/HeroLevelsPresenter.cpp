// Shows the road of a hero's mastery, with the player's own progress or at another player's level.

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/collection/mastery/HeroLevelsView.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/seasons/pass/Screens.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

class HeroLevelsPresenter : public FullScreenObserverPresenter<HeroLevelsView> {
public:
    HeroLevelsPresenter(const ScreenContext& context, EntityId cardId, std::optional<int> specificLevel)
        : FullScreenObserverPresenter(context), cardId_(cardId), specificLevel_(specificLevel) {}

protected:
    void Setup() override {
        stepData_ = MasteryRoadOf(cardId_);
        if (!specificLevel_) Observe("/game/player/mastery*", &HeroLevelsPresenter::OnMasteryChanged);
    }
    void OnViewOpened() override {
        untilClosed += view->btnClose->onClick.Connect([this] { Stop(); });
        untilClosed += view->skipTierBtn->onClick.Connect([this] { OnSkip(); });
        untilClosed += view->onReward.Connect([this](int slot) { OnSlotSelected(slot); });
        untilClosed += view->booster->watchAdBtn->onClick.Connect([this] {
            ShowRewardedVideo(video_, Context(), AdPlacements::XpBoost,
                              [this](const AdRewardedResponse&) { Refresh(); });
        });
        view->ScrollThroughOnOpening = !Session().questManager()->IsAchievementCompleted("FtueHeroMastery");
        SetActiveHero();
        Refresh();
    }

private:
    void SetActiveHero() {
        const EntityId skinId = specificLevel_ ? NoEntity : Session().cardManager()->GetActiveSkin(cardId_);
        const GItem* skin = IsSet(skinId) ? StaticDataManager::GetEntityComponent<GItem>(skinId) : nullptr;
        const std::string assetId = skin ? skin->assetId : GetRewardAssetId(cardId_);
        view->heroName->SetId("item", assetId.empty() ? "" : assetId + "_name");
        view->heroImage->Unload();
        if (!assetId.empty()) view->heroImage->LoadSkin(assetId);
    }

    ICardManager::MasteryProgress Progress() const {
        if (!specificLevel_) return Session().cardManager()->GetMasteryProgressForCard(cardId_);
        return {*specificLevel_, 0, StaticDataManager::GetRequieredXpForMasterLevel(*specificLevel_ + 1)};
    }
    void OnMasteryChanged() {
        if (IsPresenting() && view) Refresh();
    }
    void Refresh() {
        const auto [level, xp, xpLimit] = Progress();
        const bool isOwned = !specificLevel_ && Session().cardManager()->GetCardData(cardId_);
        for (int index = 0; RewardStepData & step : stepData_) step.completed = index++ <= level;
        view->SetRoad(stepData_, level, isOwned);
        view->SetXp(xp, xpLimit);
        view->SetBonuses(MasteryBonusesAt(cardId_, level));
        if (!isOwned) return;
        IPlayerManager& player = *Session().playerManager();
        view->booster->SetTimes(player.GetXpBoostEndTime(), player.GetXpBoostResetTime());
        view->booster->SetVideo(IsVideoOffered(AdPlacements::XpBoost),
                                Session().shopManager()->IsAdPlacementCapped(AdPlacements::XpBoost));
    }

    void OnSlotSelected(int slot) {
        const RewardStepData& step = stepData_.at(static_cast<std::size_t>(slot));
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(cardId_);
        if (card && step.rewardType == ERewardType::visual)
            ShowBadgeInfo(rewardInfo_, Context(), card->matchObj, static_cast<std::uint32_t>(slot), step.rewardAssetId);
        if (!specificLevel_ && step.rewardType == ERewardType::chest) ShowChestInfo(rewardInfo_, Context(), step.item);
    }

    void OnSkip() {
        const ICardManager::MasteryProgress progress = Progress();
        const std::optional<int> gems = GemsToSkip(progress.xp, progress.xpLimit);
        if (!gems) return;
        const ShopPrice price{*gems, Currency::Gems};
        AskToSkipTier(query_, Context(), price, Localisation::GetLocaleText("gui", "hero_levels_skip_query"),
                      [this, price] { WhenAffordable(shortage_, Context(), price, [this] { SkipToNextLevel(); }); });
    }
    void SkipToNextLevel() {
        ShowHeroLevelUp(levelUp_, Context(), cardId_, HeroLevelIs::Bought,
                        [this] { Session().playerManager()->RequestRefreshingTopBar(); });
    }

    const EntityId cardId_;
    const std::optional<int> specificLevel_;
    std::vector<RewardStepData> stepData_;
    PopupSlot query_{*this}, levelUp_{*this}, rewardInfo_{*this}, shortage_{*this}, video_{*this};
};

void ShowHeroLevels(PopupSlot& slot, const ScreenContext& context, EntityId cardId, std::function<void()> closed) {
    slot.Show(std::make_shared<HeroLevelsPresenter>(context, cardId, std::nullopt), std::move(closed));
}

void ShowHeroLevelsAt(PopupSlot& slot, const ScreenContext& context, EntityId cardId, int masteryLevel) {
    slot.Show(std::make_shared<HeroLevelsPresenter>(context, cardId, masteryLevel));
}

}  // namespace Korrund
