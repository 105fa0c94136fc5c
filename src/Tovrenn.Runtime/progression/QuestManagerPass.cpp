/*
 * Derives everything about the pass from the document's list of passes, in which the last entry is
 * the current one and the entry before it the previous one. The getters look the pass up on each
 * call and fall back to null, 0 or false when there is none. The two consuming methods don't check
 * anything locally: they send the request, log an event if it succeeded, and hand the verdict to
 * ExpectReward in either case.
 */
#include <algorithm>

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/PassRules.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/requests/Quests.h"
#include "Tovrenn.Runtime/progression/QuestManager.h"
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/WarPass.h"

namespace Korrund {
namespace {

// Turns one step of the reward table into what the player would get at this tier. The tier is
// clamped to 0 to 2, so a tier of 5 reads the reward of tier 2.
std::optional<BattlepassRewardData> PaidRewardOf(const StepRewards& step, int tier, int medals) {
    const auto [item, count] = RewardIn(step, std::clamp(tier, 0, 2), true);
    // An item above this bound means that the step has no paid reward.
    if (item > 0xFFFFFFFE) return std::nullopt;
    const ERewardType type = GetRewardType(item);
    const bool isChest = type == ERewardType::chest;
    // A chest in the table is replaced by the one that matches the player's medals, while the
    // count and the type stay as they were. Other items pass through unchanged.
    return BattlepassRewardData{isChest ? StaticDataManager::GetWarpassChestForMedals(item, medals) : item, type,
                                count};
}

}  // namespace

const WarPassData* QuestManager::GetCurrentWarpass() {
    return Document().warpass.empty() ? nullptr : &Document().warpass.back();
}

// Needs two passes at least. With three in the document it returns the one at index 1.
const WarPassData* QuestManager::GetPreviousWarpass() {
    const std::vector<WarPassData>& passes = Document().warpass;
    return passes.size() < 2 ? nullptr : &passes[passes.size() - 2];
}

const WarPassData* QuestManager::GetWarpass(const std::string& id) {
    const auto pass = std::ranges::find(Document().warpass, id, &WarPassData::id);
    return pass == Document().warpass.end() ? nullptr : &*pass;
}

// Without a pass both the start and the end are second 0 of the epoch, so callers can't tell a
// missing pass by an error.
Time QuestManager::GetBattlepassStart() {
    const WarPassData* pass = GetCurrentWarpass();
    return Time::FromSeconds(pass ? pass->start.epoch_time : 0);
}

Time QuestManager::GetBattlepassEnd() {
    const WarPassData* pass = GetCurrentWarpass();
    return Time::FromSeconds(pass ? pass->end.epoch_time : 0);
}

int QuestManager::GetBattlepassTokens() {
    const WarPassData* pass = GetCurrentWarpass();
    return pass ? pass->tokens : 0;
}

bool QuestManager::IsBattlepassPremium() {
    const WarPassData* pass = GetCurrentWarpass();
    return pass && IsBought(*pass);
}

bool QuestManager::IsBattlepassRewardReady() {
    const WarPassData* pass = GetCurrentWarpass();
    return pass && UncollectedRewards(*pass) > 0;
}

int QuestManager::GetBattlepassSeasonNumber(const std::string& id) {
    const WarPassData* pass = GetWarpass(id);
    return pass ? pass->season : 0;
}

// Adds one entry for each row of the reward table, in the table's order. Steps without a paid
// reward stay in as nullopt, because dropping them would shift the later entries away from their
// steps.
std::vector<std::optional<BattlepassRewardData>> QuestManager::GetWarpassPaidRewards(const std::string& id) {
    std::vector<std::optional<BattlepassRewardData>> rewards;
    const WarPassData* pass = GetWarpass(id);
    if (const GWarPass* rules = RulesOf(pass))
        for (const WarPassReward& step : rules->GetRewardTable())
            rewards.push_back(PaidRewardOf(step, pass->GetDefaultTier(), pass->medals));
    return rewards;
}

EntityId QuestManager::EntityOfWarpass(const std::string& id) {
    const WarPassData* pass = GetWarpass(id);
    return pass ? pass->entity : 0;
}

void QuestManager::ConsumeWarpassReward(const std::string& warpassId, int step, bool paid, Rewarded result) {
    // Built before sending and captured by value, since the answer arrives after this method has
    // returned.
    const Params logged{{AnalyticsManager::ParameterItemId, EntityOfWarpass(warpassId)},
                        {"step", step},
                        {"paid", paid ? "True" : "False"}};
    subscriptions_ +=
        Send(Requests::ConsumeWarPassStep, {warpassId, step, paid}, [this, logged, result](const Verdict& verdict) {
            if (verdict) AnalyticsManager::LogEvent("warpass_consumed", logged);
            // Runs for failures too, but `hearsOfFailure` is switched off here, whereas
            // ConsumeQuestWithReward leaves it at its default.
            ExpectReward(verdict, {.source = "warpass", .result = result, .hearsOfFailure = false});
        });
}

void QuestManager::ConsumeWarChest(const std::string& warpassId, Rewarded result) {
    // An unknown id gives entity 0 and the request is sent all the same, so the decision stays
    // with the servers.
    const EntityId entity = EntityOfWarpass(warpassId);
    subscriptions_ += Send(Requests::ConsumeWarPassChest, {warpassId}, [this, entity, result](const Verdict& verdict) {
        if (verdict) AnalyticsManager::LogEvent("warpass_chest_consumed", AnalyticsManager::ParameterItemId, entity);
        ExpectReward(verdict, {.source = "warchest", .result = result, .hearsOfFailure = false});
    });
}

void QuestManager::OnWarpassChanged() {
    // Without a pass the two user properties keep the values they had.
    if (!GetCurrentWarpass()) return;
    AnalyticsManager::SetUserProperty("premium", IsBattlepassPremium() ? "True" : "False");
    AnalyticsManager::SetUserProperty("tokens", std::to_string(GetBattlepassTokens()));
}

}  // namespace Korrund
