#include "Tovrenn.Runtime/tutorial/guide/LobbyFtueReasonState.h"

#include "Tovrenn.Match/model/MatchResultData.h"
#include "Tovrenn.Runtime/collection/heroes/PopupHeroSelection.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/lobby/LobbyWindow.h"
#include "Tovrenn.Runtime/seasons/pass/BattlepassView.h"
#include "Tovrenn.Runtime/tutorial/guide/DeckSteps.h"
#include "Tovrenn.Runtime/tutorial/guide/DialogSteps.h"
#include "Tovrenn.Runtime/tutorial/guide/HomeSteps.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

void LobbyFtueReasonState::Begin() {
    hasPointToBattle_ = Context().IsCompleted("FtueBuyHero");
    dirty_ = true;
}

void LobbyFtueReasonState::Update(float) {
    if (std::exchange(dirty_, false))
        Context().ftueStep < LobbyFtuePresenter::OnlineStep ? RefreshOffline() : RefreshOnline();
    if (MayChoose()) Choose();
}

void LobbyFtueReasonState::RefreshOffline() {
    constexpr std::size_t moreThanADeck = 10;
    const LobbyFtuePresenter& guide = Context();
    const MetaCardsData* owned = guide.Session().cardManager()->GetCardsData();
    hasLost_ = PluginManager::LastMatchResult() && !PluginManager::LastMatchResult()->IsPlayerwinner();
    hasPresented_ =
        guide.ftueStep > 1 || guide.IsCompleted(guide.ftueStep == 0 ? "FtueLobbyFirstIntro" : "FtueLobbySecondIntro");
    hasSlotToOpen_ = !guide.IsCompleted(guide.OpenChestAchievement()) && guide.GetSlotToOpen() >= 0;
    hasCardToUpgrade_ = guide.ftueStep == 0 && IsSet(guide.GetCardToUpgrade());
    hasCardToEquip_ = !guide.IsCompleted("FtueSelectCard") && owned && owned->cards.size() >= moreThanADeck &&
                      IsSet(guide.GetCardToEquip());
}

void LobbyFtueReasonState::RefreshOnline() {
    const LobbyFtuePresenter& guide = Context();
    const MetaPlayerData* player = guide.Session().playerManager()->GetPlayerData();
    const bool hasCollected = guide.IsCompleted("FtueBattlepassReward");
    hasUnlockedHeroMastery_ = !guide.IsCompleted("FtueHeroMastery") && player &&
                              StaticDataManager::IsMasteryHeroUnlocked(static_cast<int>(player->maxmedals));
    hasHeroToBuy_ =
        !guide.IsCompleted("FtueBuyHero") && (IsSet(guide.GetHeroCardToBuy()) || IsSet(guide.GetAddedHero()));
    hasBattlepassReward_ = !hasCollected && guide.Session().questManager()->IsBattlepassRewardReady();
    hasMissioneToSee_ = hasCollected && !guide.IsCompleted("FtueBattlepassMission");
    hasCompleteFtue_ = guide.IsCompleted("FtueComplete");
}

bool LobbyFtueReasonState::MayChoose() const {
    const IView* active = Context().Views().ActiveView().Get();
    return dynamic_cast<const LobbyWindow*>(active) || dynamic_cast<const PopupHeroSelection*>(active) ||
           dynamic_cast<const BattlepassView*>(active);
}

void LobbyFtueReasonState::Choose() {
    using namespace Guide;
    auto& machine = Machine();
    const std::uint32_t step = Context().ftueStep;
    if (!std::exchange(hasPresented_, true)) {
        if (step == 0) machine.ChangeState<LobbyIntro>();
        if (step == 1) machine.ChangeState<LobbySecondIntro>();
    } else if (hasLost_ && !std::exchange(hasPresentedLost_, true)) {
        machine.ChangeState<LobbyDefeat>();
    } else if (step >= LobbyFtuePresenter::OnlineStep && !hasCompleteFtue_) {
        machine.ChangeState<FtueComplete>();
    } else if (hasSlotToOpen_) {
        machine.ChangeState<OpenChest>();
    } else if (hasCardToUpgrade_) {
        machine.ChangeState<UpgradeCard>();
    } else if (hasCardToEquip_) {
        machine.ChangeState<EquipCard>();
    } else if (hasHeroToBuy_) {
        machine.ChangeState<BuyHero>();
    } else if (!std::exchange(hasPointToBattle_, true)) {
        machine.ChangeState<GoToBattle>();
    } else if (hasBattlepassReward_) {
        machine.ChangeState<Guide::BattlepassReward>();
    } else if (hasMissioneToSee_) {
        machine.ChangeState<BattlepassMission>();
    } else if (hasUnlockedHeroMastery_) {
        machine.ChangeState<HeroMastery>();
    } else if (!hasCompleteFtue_) {
        machine.ChangeState<GoToBattle>();
    }
}

}  // namespace Korrund
