/*
 * Declares the presenter of the battle page, whose methods are divided by subject among several
 * source files but share one view, one session and one chain_. Document changes and clicks enter
 * through private handlers, and chained updates start in WalkChain. The fields hold popups, loaded
 * data and the memory that keeps an update from repeating itself. What the player last saw is kept
 * in the session's preferences instead, so it isn't lost with the page.
 */
#pragma once

#include <set>
#include <tuple>

#include "Tovrenn.Runtime/lobby/battle/HomePagePresenter.h"
#include "Tovrenn.Runtime/progression/quests/QuestModel.h"

namespace Korrund {

// Forward declarations are enough because this header uses these types only behind references or
// as arguments of shared_ptr.
struct AssetMap;
struct CardMap;
struct HeroMasteryData;
struct ServerStatus;
struct SpecialOffersData;
struct WarPassData;

// The lobby's home page for players who are logged in to the servers.
class BattlePresenter : public HomePagePresenter {
public:
    explicit BattlePresenter(const ScreenContext& context);

    // May be empty, so PresentSpecialOffer tests it before the call. The quest list receives it at
    // the click that opens the list.
    std::function<void()> onGoToFriend;

    void SetRequestMatch(bool isWaiting, EntityId eventId) override;
    void RestoreLeagueInfo(EntityId heroId);  // called when the player returns from a match in which he tried this hero

protected:
    void Setup() override;
    void OnViewOpened() override;
    bool WalkChain() override;

private:
    void ObserveDocument();
    void InitializeLocalData();
    void SetServerStatus(const std::optional<ServerStatus>& status);

    // BattleMatchRequest.cpp
    void StartPlayMatch();
    float GetWaitTimeBeforeOptInAIMatch(EntityId eventId) const;
    void OnRequestAIMatch();
    void ShowAiMatchTooltip(Vec2 screenPosition);

    // BattleChests.cpp
    void ConnectChests();
    void UpdateChestAdReward();

    // BattleOffers.cpp
    void OnOffersChanged(const SpecialOffersData& list);
    // Rebuilds the complete list each time, so it can be called repeatedly.
    void RefreshSpecialOffers();
    void PresentSpecialOffer(const std::string& guid);

    // BattleVideos.cpp
    void ConnectVideos();
    // Can be called while there is no view, and then does nothing.
    void UpdateVideos();

    // BattlePass.cpp
    void InitializeBattlepass();
    // With `force` everything is redrawn. Without it, a pass that only gained tokens is animated
    // from the stored count.
    void UpdateBattlepassData(bool force);
    // Also stores `pass` as the state last shown, which the next unforced update compares against.
    void SetBattlepassData(const WarPassData& pass);
    void OnBattlepass();

    // BattleQuests.cpp
    void InitializeQuests();
    void UpdateQuestData();
    // Without a row the result is an empty TopQuestData.
    static TopQuestData CreateTopQuestData(const std::optional<QuestRowData>& row);
    // If no quest can be featured, the result carries only the earliest time at which a list gets
    // its next quest.
    TopQuestData GetTopQuestData() const;
    // Leaves the stored quest untouched while the training progress is shown.
    void RefreshTopQuestData();
    void OnTopQuest();
    void AutoCompleteQuests();

    // BattleLeague.cpp
    void SetPlayerData(const MetaPlayerData& data);
    void SetViewLeagueData(EntityId leagueId);
    void SetSeasonData();
    void UpdatePlayerData();
    void OnMedalsUpdated(int shown);
    void ShowPromoteLeague(EntityId leagueId);
    void IntroduceSeason();
    void OnSeasonChest();
    void OnSeasonEndChanged(const std::uint64_t& timestamp);

    // BattleHero.cpp
    void InitializeHero();
    void OnDeckChanged();
    void SetHeroMasteryData(const HeroMasteryData& mastery, std::function<void()> shown = {});
    void UpdateHeroMasteryXp();
    void ShowHeroLevelUp(const std::function<void()>& done);
    void ShowHeroMasteryRoad();

    PopupSlot queryPopup_{*this}, errorPopup_{*this}, tooltipPopup_{*this};
    double lastAIMatchRequestTime_ = 0;

    PopupSlot videoPopup_{*this}, offerPopup_{*this};

    PopupSlot heroLevelUpPopup_{*this}, heroLevelsPopup_{*this}, ratingPopup_{*this};
    // The whole tuple is the key, so the same hero with another level or experience counts as a
    // new entry.
    std::set<std::tuple<EntityId, int, int>> levelUpsTried_;  // hero, level and experience of the requested level-ups

    QuestModel questModel_;
    PopupSlot questsPopup_{*this}, questCompletePopup_{*this};
    // Compared as a whole and in order: after {a, b}, the list {a, b, c} is offered again in full.
    std::vector<std::string> questsOffered_;  // finished quests that were last offered

    // Null until loaded; the pass preview receives it as a plain pointer and doesn't own it.
    std::shared_ptr<const CardMap> cardMap_;
    PopupSlot battlepassPopup_{*this}, leaguePopup_{*this}, promotionPopup_{*this};
    bool wasSeasonIntroduced_ = false;

    std::shared_ptr<const AssetMap> leagueMap_;
    int targetMedals_ = 0;
    std::function<void()> onMedalsCounted_;  // set while the page waits for the medal counter
};

}  // namespace Korrund
