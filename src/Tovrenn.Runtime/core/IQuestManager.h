#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/Signal.h"

namespace Korrund {

struct WarPassData;

// What the player works towards. An achievement is something that he has seen or done for the first time.
class IQuestManager {
public:
    virtual ~IQuestManager() = default;

    virtual bool IsAchievementCompleted(const std::string& name) = 0;
    virtual bool AllFtueAchievementsCompleted() = 0;  // the lobby's guide has nothing more to show
    // `callback`, which may be empty, is called when the servers have noted it; at once when they had before.
    virtual void SetAchievementCompleted(const std::string& name, std::function<void()> callback) = 0;
    virtual bool IsTrainingCompleted() = 0;
    virtual std::uint32_t GetTrainingProgress() = 0;  // matches of the tutorial that are won
    [[nodiscard]] virtual Corvane::Subscription ListenAchievementsChanged(std::function<void()> callback) = 0;

    virtual const WarPassData* GetCurrentWarpass() = 0;  // null without one; good until the next frame
    virtual bool IsBattlepassRewardReady() = 0;          // a step that is reached holds something that he may collect
};

}  // namespace Korrund
