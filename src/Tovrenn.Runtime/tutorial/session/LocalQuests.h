/*
 * Declares the tutorial's implementation of the quest interface. Training progress and
 * achievements come from the session's player document, so this class stores nothing about them
 * except the listeners. The private overrides report no quests, no battle pass and no daily bonus,
 * which lets callers of IQuestManager run unchanged.
 */
#pragma once

#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/tutorial/session/Refused.h"

namespace Korrund {

// A forward declaration is enough for the reference below; the source file includes the full
// class.
class LocalSession;

// The player's progress in the tutorial and its guide. Quests and the battle pass don't exist yet.
class LocalQuests : public IQuestManager {
public:
    // Only stores the reference. The document is fetched from the session again on each use, so a
    // reloaded one is seen at once.
    explicit LocalQuests(LocalSession& session) : session_(session) {}

    std::uint32_t GetTrainingProgress() override;
    bool IsAchievementCompleted(const std::string& name) override;
    void SetAchievementCompleted(const std::string& name, std::function<void()> callback) override;  // needs Save()
    Subscription ListenAchievementsChanged(std::function<void()> callback) override;
    void UpdateLocalData() override;

private:
    // Not owned; the session creates this object and must outlive it.
    LocalSession& session_;
    Signal<> onAchievementsChanged_;

    std::vector<QuestList> GetActiveQuests() override { return {}; }
    double GetNextQuestTime() override { return 0; }
    Time GetNextFreeReroll() override { return {}; }
    int GetNewQuestCount() override { return 0; }
    // Null means that there is no current pass, so callers have to check the pointer before they
    // read it.
    const WarPassData* GetCurrentWarpass() override { return nullptr; }
    Time GetBattlepassStart() override { return {}; }
    Time GetBattlepassEnd() override { return {}; }
    int GetBattlepassTokens() override { return 0; }
    bool IsBattlepassPremium() override { return false; }
    bool IsBattlepassRewardReady() override { return false; }
    int GetBattlepassSeasonNumber(const std::string&) override { return 0; }
    bool IsDailyBonusAvailable() override { return false; }
    bool AllFtueAchievementsCompleted() override { return false; }
    // Stays false whatever the tutorial step is; GetTrainingProgress is the method that follows
    // the step.
    bool IsTrainingCompleted() override { return false; }

    // clang-format off
    std::vector<QuestData> GetLinearQuests(EntityId) REFUSED
    const QuestData* GetQuest(const std::string&) REFUSED
    EntityId GetQuestListIDForQuest(const std::string&) REFUSED
    bool AreQuestSlotsFull() REFUSED
    std::vector<std::string> GetTokenQuestsToCollect() REFUSED
    void ConsumeQuestWithReward(const std::string&, Rewarded) REFUSED
    void RerollQuest(const std::string&, bool, std::function<void(bool done)>) REFUSED
    const WarPassData* GetPreviousWarpass() REFUSED
    const WarPassData* GetWarpass(const std::string&) REFUSED
    std::vector<std::optional<BattlepassRewardData>> GetWarpassPaidRewards(const std::string&) REFUSED
    void ConsumeWarpassReward(const std::string&, int, bool, Rewarded) REFUSED
    void ConsumeWarChest(const std::string&, Rewarded) REFUSED
    DailyBonusesData GetDailyBonusData() REFUSED
    void ConsumeDailyBonus(Rewarded) REFUSED
    std::vector<TournamentData> GetTournaments() REFUSED
    const TournamentData* GetTournament(ETournamentType) REFUSED
    // clang-format on
};

}  // namespace Korrund
