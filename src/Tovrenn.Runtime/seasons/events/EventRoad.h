#pragma once

#include <optional>
#include <vector>

#include "Tovrenn.Runtime/ui/track/TrackWidgets.h"

namespace Korrund {

struct EventData;

// The chest that comes again and again beyond the last step.
struct BonusChestData {
    bool active = false;  // the last step is reached, so the bar counts towards chests
    EntityId chestId = 0;
    int chestPoints = 0;  // for each
    int chestAvailableCount = 0;
    BattlepassReward::EState rewardState = BattlepassReward::EState::locked;
};

// An event's road as a player's record shows it.
struct EventRoad {
    std::vector<PassRewardStepData> steps;
    int currentLevel = -1;                            // the last step that is reached
    int nextLevel = 0;                                // that the bar leads to
    int currentLevelPoints = 0, nextLevelPoints = 0;  // the ends of the bar
    std::optional<BonusChestData> bonusChest;

    static EventRoad Of(EntityId eventId, const EventData& record, EntityId leagueId);  // chests are that league's
};

}  // namespace Korrund
