#pragma once

#include <optional>
#include <vector>

#include "Tovrenn.Runtime/ui/track/TrackWidgets.h"

namespace Korrund {

struct EventData;

// The bonus chest that can be earned repeatedly after the last step.
struct BonusChestData {
    bool active = false;  // the last step is reached, so the gauge counts towards the next chest
    EntityId chestId = 0;
    int chestPoints = 0;  // points for each chest
    int chestAvailableCount = 0;
    BattlepassReward::EState rewardState = BattlepassReward::EState::locked;
};

// An event's rewards with the player's progress.
struct EventRoad {
    std::vector<PassRewardStepData> steps;
    int currentLevel = -1;                            // index of the last step that was reached
    int nextLevel = 0;                                // step that the gauge leads to
    int currentLevelPoints = 0, nextLevelPoints = 0;  // points at the beginning and the end of the gauge
    std::optional<BonusChestData> bonusChest;

    static EventRoad Of(EntityId eventId, const EventData& record, EntityId leagueId);  // whose chests are used
};

}  // namespace Korrund
