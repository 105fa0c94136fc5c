/*
 * Connects the battle page to its data and runs its updates in a fixed order. The constructor
 * starts the loading, Setup subscribes to the document and to the view and then draws the state
 * last shown, and OnViewOpened adds what is needed only while the page is open. WalkChain lists
 * the steps that bring the page from the old state to the current one. Subscriptions in
 * untilDisposed outlast a closing of the page, while those in untilClosed are made again at each
 * opening.
 */
#include "Tovrenn.Runtime/lobby/battle/BattlePresenter.h"

#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Interop/ServerStatus.h"
#include "Tovrenn.Runtime/account/Screens.h"
#include "Tovrenn.Runtime/account/rating/RattingManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/seasons/leagues/Screens.h"

namespace Korrund {
namespace {

// This is only the number printed on the button; the tokens themselves arrive through the
// document.
constexpr int tokensForAVideo = 10;

}  // namespace

BattlePresenter::BattlePresenter(const ScreenContext& context) : HomePagePresenter(context) {
    // The maps are delivered by callbacks, so leagueMap_ and cardMap_ are null until these
    // operations have finished.
    for (const auto& loading : questModel_.Load()) AddDependantOperation(loading);
    AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>(
        "leagues", [this](std::shared_ptr<const AssetMap> map) { leagueMap_ = std::move(map); }));
    AddDependantOperation(ContentInstancier::GetAssetMap<CardMap>(
        "cards", [this](std::shared_ptr<const CardMap> map) { cardMap_ = std::move(map); }));
}

void BattlePresenter::Setup() {
    HomePagePresenter::Setup();
    ObserveDocument();
    InitializeLocalData();

    untilDisposed += view->onBattle.Connect([this] { StartPlayMatch(); });
    untilDisposed += view->onRequestAIMatch.Connect([this] { OnRequestAIMatch(); });
    untilDisposed += view->onAiTooltip.Connect([this](Vec2 position) { ShowAiMatchTooltip(position); });
    untilDisposed += view->onViewHeroMasteryRoad.Connect([this] { ShowHeroMasteryRoad(); });
    untilDisposed += view->onBattlepass.Connect([this] { OnBattlepass(); });
    untilDisposed += view->onSeasonChest.Connect([this] { OnSeasonChest(); });
    untilDisposed += view->onViewLeague.Connect([this] { ShowLeagueInfo(leaguePopup_, Context()); });
    untilDisposed += view->onMedalsChanged.Connect([this](int shown) { OnMedalsUpdated(shown); });
    untilDisposed += view->battlepass->onTokenFull.Connect([this] {
        if (IsPresenting()) UpdateBattlepassData(true);
    });

    // The status arrives through a callback, so WhileAlive ties the captured `this` to the
    // presenter's lifetime.
    ServerStatus::UpdateServerStatus(
        WhileAlive([this](const std::optional<ServerStatus>& status) { SetServerStatus(status); }));
    view->SetBpTokenAdRewardAmount(tokensForAVideo);
    view->SetShowSkipTutorial(!PluginManager::IsTutorialCompleted());
}

void BattlePresenter::ObserveDocument() {
    // Changes here only mark the page dirty. Steps of WalkChain, such as UpdateBattlepassData,
    // read the current state themselves and compare it with what was shown.
    for (const char* pattern : {"/game/player/seasons*", "/game/player/rewardqueue*", "/game/player/quests*",
                                "/game/player/warpass*", "/game/player/mastery*", "/game/player/mastery/xpboost"})
        Observe(pattern, &BattlePresenter::MarkDirty);
    // Chests and videos both depend on the ad placements, so the same pattern has two handlers.
    Observe("/game/player/adplacements/data*", &BattlePresenter::UpdateChestAdReward);
    Observe("/game/player/adplacements/data*", &BattlePresenter::UpdateVideos);
    Observe("/game/player/offers/**", &BattlePresenter::OnOffersChanged);
    Observe("/game/player/seasonEnd", &BattlePresenter::OnSeasonEndChanged);
    Observe("/game/player/decks/**", &BattlePresenter::OnDeckChanged);
    Observe("/game/player/deck", &BattlePresenter::OnDeckChanged);
}

void BattlePresenter::InitializeLocalData() {
    // The preferences hold what the player saw last, which may be older than the document. Drawing
    // the newest data here would leave the chain no difference to animate.
    const PlayerPrefsManager& shown = *Session().prefsManager();
    SetPlayerData(shown.PlayerData());
    InitializeHero();
    InitializeBattlepass();
    InitializeQuests();
}

void BattlePresenter::SetServerStatus(const std::optional<ServerStatus>& status) {
    if (!view) return;
    const bool isAnnounced = status && status->IsMaintenance();
    // No status and a status without maintenance both give nullopt, which hides the notice.
    view->SetMaintenanceDate(isAnnounced ? std::optional(status->GetMaintenanceUTCStart()) : std::nullopt);
}

void BattlePresenter::OnViewOpened() {
    ConnectChests();
    ConnectVideos();
    RefreshSpecialOffers();
    // Completing "FtueBuyHero" unlocks the offers without a change to the offers themselves, so
    // the document observer alone would miss it.
    untilClosed += Session().questManager()->ListenAchievementsChanged([this] { RefreshSpecialOffers(); });
    HomePagePresenter::OnViewOpened();
}

bool BattlePresenter::WalkChain() {
    // The order matters, because a step that takes chain_.Wait() holds back those after it until
    // the callback is called. New pass tokens, for example, delay the quest count by half a
    // second. A callback that is never called would keep the later steps from running.
    return chain_.Walk({
        [this] { UpdateRewardData(); },
        [this] { UpdateBattlepassData(false); },
        [this] { UpdateQuestData(); },
        [this] { UpdateFtueStep(); },
        [this] { UpdatePlayerData(); },
        [this] { UpdateHeroMasteryXp(); },
        [this] { RefreshTopQuestData(); },
        [this] { AutoCompleteQuests(); },
        [this] { IntroduceSeason(); },
        [this] {
            // The rating popup comes last, so it follows the news about rewards, quests and the
            // season.
            if (RattingManager::ShouldPromtRating()) ShowRating(ratingPopup_, Context(), chain_.Wait());
        },
    });
}

}  // namespace Korrund
