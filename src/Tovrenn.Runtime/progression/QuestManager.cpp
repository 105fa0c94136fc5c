/*
 * Gives access to the player's daily bonus, achievements and tournaments, and sends the requests
 * that change them. The state is read from the player's document, so a request changes nothing
 * here by itself. A caller of SetAchievementCompleted waits in callbacks_ until the data reports a
 * change of that achievement or the servers refuse the request. A collected bonus arrives
 * separately through the reward manager, which ExpectReward asks to wait for it.
 */
#include "Tovrenn.Runtime/progression/QuestManager.h"

#include <algorithm>

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Contract/requests/Account.h"
#include "Tovrenn.Contract/requests/Quests.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/JsonDoc.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"

namespace Korrund {

struct Achievement {
    std::uint32_t progress = 0;
    FIELDS(Achievement, progress)
};
RECORD(Achievement)

namespace {

constexpr const char* achievementsPath = "/game/player/achievements";

// Achievements of the tutorial, which the servers don't know.
constexpr std::string_view localAchievements[] = {"FtueLobbyFirstIntro", "FtueLobbySecondIntro", "FtueOpenChest_0",
                                                  "FtueOpenChest_1",     "FtueUpgradeCard",      "FtueSelectCard"};

// Returns the achievement's name from a path such as "/game/player/achievements/-/FtueComplete/progress".
std::string_view AchievementAt(std::string_view path) {
    constexpr std::string_view marker = "/-/";
    const std::size_t at = path.find(marker);
    // A path without the marker names no single achievement and is returned whole.
    if (at == path.npos) return path;
    path.remove_prefix(at + marker.size());
    return path.substr(0, path.find('/'));
}

}  // namespace

void QuestManager::Created() {
    PlayerSessionManager::Created();
    subscriptions_ += JsonDoc::Observe("/game/player/warpass*", this, &QuestManager::OnWarpassChanged);
    OnWarpassChanged();
    subscriptions_ += RPCManager::onRefused().Connect([this](const RefusedRequest& refused) {
        // A refusal is matched by the kind of request, not by the achievement, so all waiting
        // callbacks run. The map is emptied first, so that a callback may call
        // SetAchievementCompleted again without disturbing the loop.
        if (refused.request != Requests::FtueComplete.name) return;
        // So that no caller waits for ever.
        for (const auto& [name, callback] : std::exchange(callbacks_, {})) callback();
    });
    subscriptions_ += DllUtil::AddListenerToData(
        achievementsPath, [this](std::string_view path, std::string_view, bool) { OnAchievementChange(path); });
}

// The response only says whether a reward will be pushed.
void QuestManager::ExpectReward(const Verdict& verdict, IRewardManager::RewardWaiter waiter) {
    if (verdict)
        playerSession->rewardManager()->AwaitReward(std::move(waiter));
    else if (waiter.result)
        waiter.result(std::nullopt);
}

// --- the daily bonus

DailyBonusesData QuestManager::GetDailyBonusData() {
    const DailyBonusData bonus = Document().dailybonus.value_or(DailyBonusData());
    DailyBonusesData track{.dailyBonuses = {}, .nextBonusTime = Time::FromSeconds(bonus.next.epoch_time)};
    const GInitialTransaction* economy = StaticDataManager::GetInitialTransaction();
    const auto* days = economy ? StaticDataManager::GetEntityComponent<GDailyBonus>(economy->dailyBonus) : nullptr;
    // Without static data the track has no days but still carries the time of the next bonus.
    if (!days) return track;
    // With 7 days and day 7 consumed, min(8, 7) gives 7, so day 7 is marked both as collected and
    // as tomorrow's.
    const int tomorrow = std::min(bonus.dayidx + 1, static_cast<int>(days->items.size()));  // the last day repeats
    for (int day = 1; const AmountTable& row : days->items) {
        // Days count from 1 like dayidx. If dayidx is 3 and not consumed, days 1 and 2 are
        // collected and 3 is today's. Once it is consumed, days 1 to 3 are collected and 4 is
        // tomorrow's.
        track.dailyBonuses.push_back({.rewardType = GetRewardType(row.Item),
                                      .assetId = GetRewardAssetId(row.Item),
                                      .quantity = row.amount,
                                      .isToday = day == bonus.dayidx && !bonus.consumed,
                                      .isTomorrow = day == tomorrow && bonus.consumed,
                                      .collected = day < bonus.dayidx || (day == bonus.dayidx && bonus.consumed),
                                      .staticId = row.Item});
        day++;
    }
    return track;
}

bool QuestManager::IsDailyBonusAvailable() {
    return Document().dailybonus && Document().dailybonus->CanBeCollected();
}

void QuestManager::ConsumeDailyBonus(Rewarded result) {
    // Read before sending, because the document may already show another day when the response
    // arrives.
    const int day = Document().dailybonus ? Document().dailybonus->dayidx : 0;
    subscriptions_ += Send(Requests::ConsumeDailyBonus, {}, [this, day, result](const Verdict& verdict) {
        if (verdict) AnalyticsManager::LogEvent("dailybonus_consumed", "index", std::to_string(day));
        ExpectReward(verdict, {.source = "dailybonus", .result = result, .hearsOfFailure = false});
    });
}

// --- achievements

bool QuestManager::IsAchievementCompleted(const std::string& name) {
    // These count as completed from the start, so SetAchievementCompleted calls back at once and
    // sends no request for them.
    if (std::ranges::count(localAchievements, name) > 0) return true;
    const std::string json = DllUtil::JsonDocGetFromArray(achievementsPath, name);
    // An achievement without an entry, or with progress 0, is still open.
    return !json.empty() && FromJson<Achievement>(json).progress != 0;
}

bool QuestManager::AllFtueAchievementsCompleted() {
    return IsAchievementCompleted("FtueBattlepassMission") && IsAchievementCompleted("FtueHeroMastery");
}

bool QuestManager::IsTrainingCompleted() {
    return IsAchievementCompleted("FtueComplete");
}

void QuestManager::SetAchievementCompleted(const std::string& name, std::function<void()> callback) {
    if (IsAchievementCompleted(name)) {
        if (callback) callback();
        return;
    }
    // Stored before the request is sent, so that the change can't arrive unnoticed. There is one
    // place for each name: a later callback replaces an earlier one that still waits.
    if (callback) callbacks_[name] = std::move(callback);
    Send(Requests::FtueComplete, {name});
}

Subscription QuestManager::ListenAchievementsChanged(std::function<void()> callback) {
    return onAchievementsChanged_.Connect(std::move(callback));
}

void QuestManager::OnAchievementChange(std::string_view path) {
    // Takes the callback out of the map before calling it, so it runs once and may itself register
    // a new one under the same name.
    if (const auto waiting = callbacks_.find(AchievementAt(path)); waiting != callbacks_.end())
        callbacks_.extract(waiting).mapped()();
    // General listeners hear of every change below the path, after the callback that waited for
    // it.
    onAchievementsChanged_();
}

// --- tournaments

std::vector<TournamentData> QuestManager::GetTournaments() {
    // Returns a copy, which the caller can keep when the document changes.
    return Document().tournaments;
}

// Returns the first tournament of this type, or null. The pointer leads into the document's list,
// so look it up again after a change instead of keeping it.
const TournamentData* QuestManager::GetTournament(ETournamentType type) {
    for (const TournamentData& tournament : Document().tournaments)
        if (tournament.Type() == type) return &tournament;
    return nullptr;
}

}  // namespace Korrund
