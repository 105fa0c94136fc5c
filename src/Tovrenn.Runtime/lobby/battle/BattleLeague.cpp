/*
 * Brings the page from the stored medals and league to the live ones in separate steps.
 * UpdatePlayerData() starts one step, takes a wait from the chain and returns. OnMedalsUpdated()
 * or the closing of the promotion popup stores the result and releases the wait, and a later
 * UpdatePlayerData() finds that step done and goes on. When nothing is left to announce,
 * SetPlayerData() fills in the whole page.
 */
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/lobby/battle/BattlePresenter.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/seasons/leagues/Screens.h"
#include "Tovrenn.Runtime/seasons/rankings/Screens.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

// Medals, league and season. The medals are counted up first; only then does the player enter the next league.

namespace Korrund {

void BattlePresenter::SetPlayerData(const MetaPlayerData& data) {
    view->SetMedals(static_cast<int>(data.medals));
    SetViewLeagueData(data.leagueId);
    SetSeasonData();
    view->SetShowHeroMastery(StaticDataManager::IsMasteryHeroUnlocked(static_cast<int>(data.maxmedals)) &&
                             Session().questManager()->IsTrainingCompleted());
}

void BattlePresenter::SetViewLeagueData(EntityId leagueId) {
    const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(leagueId);
    // An unknown league leaves the previous emblem and bounds in place.
    if (!league) return;
    // The range runs from this league's minimum to the medals needed for the next league.
    view->SetMedalBounds(StaticDataManager::GetMinMedalForLeague(leagueId),
                         StaticDataManager::GetMedalForLeague(StaticDataManager::GetNextLeague(leagueId)));
    const AssetMap::ItemConfig* emblem = leagueMap_ ? leagueMap_->GetItemConfig(league->sceneAssetId) : nullptr;
    view->SetLeague(emblem ? emblem->Picture() : nullptr, league->sceneAssetId + "_name");
}

void BattlePresenter::SetSeasonData() {
    IPlayerManager& player = *Session().playerManager();
    // Without a season the default data is used. If its chest isn't set, the page shows none.
    const EntityId chestId = player.GetSeasonData().value_or(IPlayerManager::SeasonData()).chestReward;
    const GItem* chest = IsSet(chestId) ? StaticDataManager::GetEntityComponent<GItem>(chestId) : nullptr;
    view->SetSeasonChest(IsSet(chestId), chest ? chest->assetId : "");
    view->SetSeasonEnd({static_cast<std::int64_t>(player.GetSeasonEnd())});
    view->SetCurrentDivision(nullptr);
}

void BattlePresenter::OnSeasonEndChanged(const std::uint64_t& timestamp) {
    if (IsPresenting()) view->SetSeasonEnd({static_cast<std::int64_t>(timestamp)});
}

void BattlePresenter::UpdatePlayerData() {
    const MetaPlayerData* live = Session().playerManager()->GetPlayerData();
    if (!live) return;
    // A copy, so that the steps below work with one set of values even if the live data changes
    // during their calls.
    const MetaPlayerData player = *live;
    MetaPlayerData& shown = Session().prefsManager()->PlayerData();
    // When ShowFtue() returns true, the count and the promotion are skipped and the data is shown
    // directly.
    if (!view->ShowFtue()) {
        if (player.medals != shown.medals) {
            // Target and callback must be ready before SetMedals(), which may report the final
            // number at once. With 95 stored and 120 live, this call starts the count, and one
            // made after it finds 120 on both sides and goes on to the league.
            targetMedals_ = static_cast<int>(player.medals);
            onMedalsCounted_ = chain_.Wait();
            return view->SetMedals(targetMedals_);
        }
        if (player.leagueId != shown.leagueId && !StaticDataManager::IsTutorialLeague(player.leagueId))
            ShowPromoteLeague(player.leagueId);
        // A promotion is open. The page keeps the old league until the popup has closed.
        if (chain_.IsWaiting()) return;
    }
    SetPlayerData(player);
    shown.maxmedals = player.maxmedals;
}

// Stored at each step, so that an interrupted count continues from here.
void BattlePresenter::OnMedalsUpdated(int shown) {
    Session().prefsManager()->PlayerData().medals = static_cast<std::uint32_t>(std::max(shown, 0));
    // The callback is emptied before it runs, so it runs once, and a new count may be started from
    // within it.
    if (onMedalsCounted_ && shown == targetMedals_) std::exchange(onMedalsCounted_, {})();
}

// A move to a lower league isn't announced.
void BattlePresenter::ShowPromoteLeague(EntityId leagueId) {
    MetaPlayerData& shown = Session().prefsManager()->PlayerData();
    const auto enter = [&shown, leagueId] { shown.leagueId = static_cast<std::uint32_t>(leagueId); };
    const int threshold = StaticDataManager::GetMedalForLeague(leagueId);
    // Leagues are ranked by the medals they require, not by their ids. A lower one is stored at
    // once, without a wait, so UpdatePlayerData() goes straight on to show it.
    if (threshold < StaticDataManager::GetMedalForLeague(shown.leagueId)) return enter();
    AnalyticsManager::LogEvent("rank_up",
                               {{"league_id", std::to_string(leagueId)}, {"medals", std::int64_t{threshold}}});
    // The wait is taken before the popup opens. On closing, the league must be stored before the
    // chain resumes, or the next comparison would announce the same promotion again.
    const auto closed = [enter, resume = chain_.Wait()] {
        enter();
        resume();
    };
    if (StaticDataManager::GetEntityComponent<GMatchSeasonLeague>(leagueId))
        ShowSeasonPromotion(promotionPopup_, Context(), leagueId, closed);
    else
        ShowPromotion(promotionPopup_, Context(), leagueId, closed);
}

// Shown once in a player's life. If the servers don't store the achievement, once in each visit.
void BattlePresenter::IntroduceSeason() {
    const EntityId leagueId = Session().prefsManager()->PlayerData().leagueId;
    IQuestManager& quests = *Session().questManager();
    // The order matters: wasSeasonIntroduced_ is set only after the other two conditions have let
    // the call through. The league is the stored one, so a new season league counts only once its
    // promotion has been closed.
    if (!StaticDataManager::GetEntityComponent<GMatchSeasonLeague>(leagueId) ||
        quests.IsAchievementCompleted("FirstSeason") || std::exchange(wasSeasonIntroduced_, true))
        return;
    quests.SetAchievementCompleted("FirstSeason", {});
    ShowSeasonInfo(promotionPopup_, Context(), leagueId, chain_.Wait());
}

void BattlePresenter::OnSeasonChest() {
    const auto season = Session().playerManager()->GetSeasonData();
    if (season && IsSet(season->chestReward)) ShowChestInfo(leaguePopup_, Context(), season->chestReward);
}

void BattlePresenter::RestoreLeagueInfo(EntityId heroId) {
    if (IsPresenting()) ShowLeagueInfo(leaguePopup_, Context(), heroId);
}

}  // namespace Korrund
