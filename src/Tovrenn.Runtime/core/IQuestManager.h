#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.StaticData/EntityId.h"
#include "base/Signal.h"
#include "base/Time.h"

namespace Korrund {

enum class ERewardType : std::int32_t;
struct RewardResult;

struct BattlepassRewardData {
    EntityId rewardId = 0;
    ERewardType rewardType{};
    int quantity = 0;
};

// One day of the daily bonus.
struct DailyBonusRewardData {
    ERewardType rewardType{};
    std::string assetId;
    int quantity = 0;
    bool isToday = false;  // today's reward, not collected yet
    bool isTomorrow = false;
    bool collected = false;
    EntityId staticId = 0;
};

struct DailyBonusesData {
    std::vector<DailyBonusRewardData> dailyBonuses;
    Time nextBonusTime;
};

// Quests, battle pass, daily bonus, achievements and tournaments. Pointers are null for missing records and valid until
// the next frame; a missing time is Time{}. The callback of a reward is called exactly once, with nothing on failure.
// It may be called after the screen has closed: presenters must wrap it in WhileAlive.
class IQuestManager {
public:
    using Rewarded = std::function<void(const std::optional<RewardResult>& result)>;

    virtual ~IQuestManager() = default;

    // --- quests
    virtual std::vector<QuestList> GetActiveQuests() = 0;  // includes the two special lists
    virtual std::vector<QuestData> GetLinearQuests(EntityId listId) = 0;
    virtual const QuestData* GetQuest(const std::string& guid) = 0;
    virtual EntityId GetQuestListIDForQuest(const std::string& guid) = 0;  // NoEntity for an unknown quest
    virtual double GetNextQuestTime() = 0;                           // seconds since 1970; 0 when no new quest is due
    virtual bool AreQuestSlotsFull() = 0;                            // no free slot is waiting for a quest
    virtual std::vector<std::string> GetTokenQuestsToCollect() = 0;  // guids of the quests
    virtual void ConsumeQuestWithReward(const std::string& guid, Rewarded result) = 0;
    virtual Time GetNextFreeReroll() = 0;
    virtual void RerollQuest(const std::string& guid, bool pay, std::function<void(bool done)> result) = 0;
    virtual void UpdateLocalData() = 0;  // marks the current quests as seen
    virtual int GetNewQuestCount() = 0;  // quests added since UpdateLocalData(); 0 if it was never called

    // --- the battle pass
    virtual const WarPassData* GetCurrentWarpass() = 0;
    virtual const WarPassData* GetPreviousWarpass() = 0;
    virtual const WarPassData* GetWarpass(const std::string& id) = 0;
    virtual Time GetBattlepassStart() = 0;
    virtual Time GetBattlepassEnd() = 0;
    virtual int GetBattlepassTokens() = 0;
    virtual bool IsBattlepassPremium() = 0;
    virtual bool IsBattlepassRewardReady() = 0;  // the player can collect a reward of a step that he has reached
    virtual int GetBattlepassSeasonNumber(const std::string& id) = 0;
    // One entry for each step. The pass's medals decide which reward column applies.
    virtual std::vector<std::optional<BattlepassRewardData>> GetWarpassPaidRewards(const std::string& id) = 0;
    virtual void ConsumeWarpassReward(const std::string& warpassId, int step, bool paid, Rewarded result) = 0;
    virtual void ConsumeWarChest(const std::string& warpassId, Rewarded result) = 0;

    // --- the daily bonus
    virtual DailyBonusesData GetDailyBonusData() = 0;
    virtual bool IsDailyBonusAvailable() = 0;
    virtual void ConsumeDailyBonus(Rewarded result) = 0;

    // --- achievements: things that the player has seen or done for the first time
    virtual bool IsAchievementCompleted(const std::string& name) = 0;
    virtual bool AllFtueAchievementsCompleted() = 0;  // the lobby's guide is finished
    // `callback`, which may be empty, is called when the servers have stored or refused it; at once if they had it.
    virtual void SetAchievementCompleted(const std::string& name, std::function<void()> callback) = 0;
    virtual bool IsTrainingCompleted() = 0;
    virtual std::uint32_t GetTrainingProgress() = 0;  // number of won tutorial matches
    [[nodiscard]] virtual Subscription ListenAchievementsChanged(std::function<void()> callback) = 0;

    // --- tournaments
    virtual std::vector<TournamentData> GetTournaments() = 0;
    virtual const TournamentData* GetTournament(ETournamentType type) = 0;
};

}  // namespace Korrund
