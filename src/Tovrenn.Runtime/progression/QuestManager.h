#pragma once

#include <map>
#include <string_view>

#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PlayerSessionManager.h"

namespace Korrund {

// That of a player who is logged in: it reads the document, and asks the servers for every change.
class QuestManager : public PlayerSessionManager, public IQuestManager {
public:
    void Created();

    bool IsAchievementCompleted(const std::string& name) override;
    bool AllFtueAchievementsCompleted() override;
    void SetAchievementCompleted(const std::string& name, std::function<void()> callback) override;
    bool IsTrainingCompleted() override;
    std::uint32_t GetTrainingProgress() override { return 3; }  // who is logged in has left the tutorial behind
    Corvane::Subscription ListenAchievementsChanged(std::function<void()> callback) override;

    const WarPassData* GetCurrentWarpass() override;
    bool IsBattlepassRewardReady() override;

private:
    void OnAchievementChange(std::string_view path);

    std::map<std::string, std::function<void()>, std::less<>> callbacks_;  // by achievement
    Corvane::Signal<> onAchievementsChanged_;
    Corvane::Subscription listener_;
};

}  // namespace Korrund
