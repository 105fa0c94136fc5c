#include "Tovrenn.Runtime/progression/QuestManager.h"

#include <algorithm>

#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/requests/Account.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/WarPass.h"
#include "base/Json.h"

namespace Korrund {

struct Achievement {
    std::uint32_t progress = 0;
    FIELDS(Achievement, progress)
};
RECORD(Achievement)

namespace {

constexpr const char* achievementsPath = "/game/player/achievements";

// The steps of the tutorial, of which the servers know nothing.
constexpr std::string_view localAchievements[] = {"FtueLobbyFirstIntro", "FtueLobbySecondIntro", "FtueOpenChest_0",
                                                  "FtueOpenChest_1",     "FtueUpgradeCard",      "FtueSelectCard"};

// "/game/player/achievements/-/FtueComplete/progress"
std::string_view AchievementAt(std::string_view path) {
    constexpr std::string_view marker = "/-/";
    const std::size_t at = path.find(marker);
    if (at == path.npos) return path;
    path.remove_prefix(at + marker.size());
    return path.substr(0, path.find('/'));
}

}  // namespace

void QuestManager::Created() {
    PlayerSessionManager::Created();
    listener_ = DllUtil::AddListenerToData(
        achievementsPath, [this](std::string_view path, std::string_view, bool) { OnAchievementChange(path); });
}

bool QuestManager::IsAchievementCompleted(const std::string& name) {
    if (std::ranges::count(localAchievements, name) > 0) return true;
    const std::string json = DllUtil::JsonDocGetFromArray(achievementsPath, name);
    return !json.empty() && Corvane::FromJson<Achievement>(json).progress != 0;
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
    if (callback) callbacks_[name] = std::move(callback);
    Send(Requests::FtueComplete, {name});
}

Corvane::Subscription QuestManager::ListenAchievementsChanged(std::function<void()> callback) {
    return onAchievementsChanged_.Connect(std::move(callback));
}

void QuestManager::OnAchievementChange(std::string_view path) {
    if (const auto waiting = callbacks_.find(AchievementAt(path)); waiting != callbacks_.end())
        callbacks_.extract(waiting).mapped()();
    onAchievementsChanged_();
}

// --- the battle pass

const WarPassData* QuestManager::GetCurrentWarpass() {
    const std::vector<WarPassData>& passes = playerSession->playerDoc().warpass;
    return passes.empty() ? nullptr : &passes.back();
}

bool QuestManager::IsBattlepassRewardReady() {
    const WarPassData* pass = GetCurrentWarpass();
    const auto* row = pass ? StaticDataManager::GetEntityComponent<GWarPass>(pass->entity) : nullptr;
    if (!row) return false;
    for (int index = 0; const WarPassStep& step : pass->steps) {
        const auto holds = [&](bool paid) { return IsSet(row->GetRewardForStep(index, step.tier, paid)); };
        if ((!step.free && holds(false)) || (pass->bought.epoch_time > 0 && !step.paid && holds(true))) return true;
        index++;
    }
    return false;
}

}  // namespace Korrund
