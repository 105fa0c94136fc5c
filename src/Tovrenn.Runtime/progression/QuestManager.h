/*
 * Answers questions about the quests, pass, bonuses, achievements and tournaments of one session.
 * The quest and pass getters keep no copy: they look entries up anew in the session's document,
 * and the pointers they return lead into it, so code that waits for an answer has to copy what it
 * needs first. Consuming a quest or a pass reward sends a request, logs the outcome when the
 * verdict arrives and then passes the caller's callback on to ExpectReward.
 */
#pragma once

#include <map>
#include <string_view>

#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/PlayerSessionManager.h"

namespace Korrund {

// The quest manager of a player who is logged in. It reads the document and requests every change from the servers.
class QuestManager : public PlayerSessionManager, public IQuestManager {
public:
    void Created();

    // Returns a copy of the lists, so the result doesn't change with the document, unlike the
    // pointer from GetQuest.
    std::vector<QuestList> GetActiveQuests() override;
    std::vector<QuestData> GetLinearQuests(EntityId listId) override;
    const QuestData* GetQuest(const std::string& guid) override;
    EntityId GetQuestListIDForQuest(const std::string& guid) override;
    // In seconds of the epoch, or 0 if no list has a next quest scheduled.
    double GetNextQuestTime() override;
    bool AreQuestSlotsFull() override;
    std::vector<std::string> GetTokenQuestsToCollect() override;
    void ConsumeQuestWithReward(const std::string& guid, Rewarded result) override;
    Time GetNextFreeReroll() override;
    void RerollQuest(const std::string& guid, bool pay, std::function<void(bool done)> result) override;
    void UpdateLocalData() override;
    int GetNewQuestCount() override;

    const WarPassData* GetCurrentWarpass() override;
    const WarPassData* GetPreviousWarpass() override;
    // Null for an id that the document doesn't hold; the lookups built on it then fall back to 0.
    const WarPassData* GetWarpass(const std::string& id) override;
    Time GetBattlepassStart() override;
    Time GetBattlepassEnd() override;
    int GetBattlepassTokens() override;
    bool IsBattlepassPremium() override;
    bool IsBattlepassRewardReady() override;
    int GetBattlepassSeasonNumber(const std::string& id) override;
    std::vector<std::optional<BattlepassRewardData>> GetWarpassPaidRewards(const std::string& id) override;
    void ConsumeWarpassReward(const std::string& warpassId, int step, bool paid, Rewarded result) override;
    void ConsumeWarChest(const std::string& warpassId, Rewarded result) override;

    DailyBonusesData GetDailyBonusData() override;
    bool IsDailyBonusAvailable() override;
    void ConsumeDailyBonus(Rewarded result) override;

    bool IsAchievementCompleted(const std::string& name) override;
    bool AllFtueAchievementsCompleted() override;
    void SetAchievementCompleted(const std::string& name, std::function<void()> callback) override;
    bool IsTrainingCompleted() override;
    std::uint32_t GetTrainingProgress() override { return 3; }  // a player who is logged in has completed the tutorial
    Subscription ListenAchievementsChanged(std::function<void()> callback) override;

    std::vector<TournamentData> GetTournaments() override;
    const TournamentData* GetTournament(ETournamentType type) override;

private:
    const PlayerDoc& Document() const { return playerSession->playerDoc(); }
    void ExpectReward(const Verdict& verdict, IRewardManager::RewardWaiter waiter);
    // Returns 0 for an unknown pass, which is then what the analytics events carry.
    EntityId EntityOfWarpass(const std::string& id);
    void OnWarpassChanged();
    void OnAchievementChange(std::string_view path);

    std::map<std::string, std::function<void()>, std::less<>> callbacks_;  // indexed by the achievement's name
    Signal<> onAchievementsChanged_;
    // Keeps the subscriptions to pending answers, whose callbacks may capture `this`.
    Subscriptions subscriptions_;
};

}  // namespace Korrund
