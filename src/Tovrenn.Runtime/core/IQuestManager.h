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
    bool isToday = false;  // and not yet collected
    bool isTomorrow = false;
    bool collected = false;
    EntityId staticId = 0;
};

struct DailyBonusesData {
    std::vector<DailyBonusRewardData> dailyBonuses;
    Corvane::Time nextBonusTime;
};

// What the player works towards. Pointers are null for what isn't there, and good until the next frame; a time that
// isn't there is Time{}. Who asks for a reward hears exactly once, and nothing means that it failed. The answer may
// come after a screen has closed: a presenter hands in its callback through WhileAlive.
class IQuestManager {
public:
    using Rewarded = std::function<void(const std::optional<RewardResult>& result)>;

    virtual ~IQuestManager() = default;

    // --- quests
    virtual std::vector<QuestList> GetActiveQuests() = 0;  // the two special lists too
    virtual std::vector<QuestData> GetLinearQuests(EntityId listId) = 0;
    virtual const QuestData* GetQuest(const std::string& guid) = 0;
    virtual EntityId GetQuestListIDForQuest(const std::string& guid) = 0;  // or NoEntity
    virtual double GetNextQuestTime() = 0;                                 // seconds since 1970; 0 when none comes
    virtual bool AreQuestSlotsFull() = 0;                                  // no free slot waits for a quest
    virtual std::vector<std::string> GetTokenQuestsToCollect() = 0;        // their guids
    virtual void ConsumeQuestWithReward(const std::string& guid, Rewarded result) = 0;
    virtual Corvane::Time GetNextFreeReroll() = 0;
    virtual void RerollQuest(const std::string& guid, bool pay, std::function<void(bool done)> result) = 0;
    virtual void UpdateLocalData() = 0;  // the player has seen the quests that he holds now
    virtual int GetNewQuestCount() = 0;  // since then; 0 when he has never looked

    // --- the battle pass
    virtual const WarPassData* GetCurrentWarpass() = 0;
    virtual const WarPassData* GetPreviousWarpass() = 0;
    virtual const WarPassData* GetWarpass(const std::string& id) = 0;
    virtual Corvane::Time GetBattlepassStart() = 0;
    virtual Corvane::Time GetBattlepassEnd() = 0;
    virtual int GetBattlepassTokens() = 0;
    virtual bool IsBattlepassPremium() = 0;
    virtual bool IsBattlepassRewardReady() = 0;  // a step that is reached holds something that he may collect
    virtual int GetBattlepassSeasonNumber(const std::string& id) = 0;
    // One for each step, in the column of the pass's medals.
    virtual std::vector<std::optional<BattlepassRewardData>> GetWarpassPaidRewards(const std::string& id) = 0;
    virtual void ConsumeWarpassReward(const std::string& warpassId, int step, bool paid, Rewarded result) = 0;
    virtual void ConsumeWarChest(const std::string& warpassId, Rewarded result) = 0;

    // --- the daily bonus
    virtual DailyBonusesData GetDailyBonusData() = 0;
    virtual bool IsDailyBonusAvailable() = 0;
    virtual void ConsumeDailyBonus(Rewarded result) = 0;

    // --- achievements: what he has seen or done for the first time
    virtual bool IsAchievementCompleted(const std::string& name) = 0;
    virtual bool AllFtueAchievementsCompleted() = 0;  // the lobby's guide has nothing more to show
    // `callback`, which may be empty, is called when the servers have noted or refused it; at once when they had it.
    virtual void SetAchievementCompleted(const std::string& name, std::function<void()> callback) = 0;
    virtual bool IsTrainingCompleted() = 0;
    virtual std::uint32_t GetTrainingProgress() = 0;  // matches of the tutorial that are won
    [[nodiscard]] virtual Corvane::Subscription ListenAchievementsChanged(std::function<void()> callback) = 0;

    // --- tournaments
    virtual std::vector<TournamentData> GetTournaments() = 0;
    virtual const TournamentData* GetTournament(ETournamentType type) = 0;
};

}  // namespace Korrund
