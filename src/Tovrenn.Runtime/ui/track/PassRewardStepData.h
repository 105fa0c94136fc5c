#pragma once

#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

namespace Korrund {

struct CardMap;
struct StepRewards;

// What one lane of a track holds at one step.
struct TrackReward : RewardTileData {
    bool collected = false, collectable = false;
    Corvane::SpritePtr frame{};  // of a card's rarity: all that is seen of it until it is collected

    // From a row of the game's data, whose columns are 0 to 2; any other has no reward. A chest is that league's own.
    static TrackReward Of(const StepRewards& row, int column, bool paid, EntityId leagueId, const CardMap* frames);

    bool IsCosmetic() const;
    bool IsWaiting() const { return !assetId.empty() && !collected; }
};

// One step of the battle pass, or of an event's road.
struct PassRewardStepData {
    int requieredToken = 0;  // from the start of the track; of an event, points
    bool completed = false, premiumUnlocked = false;
    TrackReward free{}, paid{};
    bool isSpecialReward = false;  // a shortcut leads to it

    const TrackReward& Reward(bool isPaid) const { return isPaid ? paid : free; }
    void SetCompleted(bool isReached) { completed = free.collectable = paid.collectable = isReached; }
};

}  // namespace Korrund
