#pragma once

#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

namespace Korrund {

struct CardMap;
struct StepRewards;

// The reward of one lane at one step of a track.
struct TrackReward : RewardTileData {
    bool collected = false, collectable = false;
    SpritePtr frame{};  // frame for a card's rarity: the card itself stays hidden until it is collected

    // Reads a row of the game's data. Its columns are 0 to 2; others have no reward. A chest is replaced by the
    // league's chest.
    static TrackReward Of(const StepRewards& row, int column, bool paid, EntityId leagueId, const CardMap* frames);

    bool IsCosmetic() const;
    bool IsWaiting() const { return !assetId.empty() && !collected; }
};

// One step of the battle pass or of an event's road.
struct PassRewardStepData {
    int requieredToken = 0;  // tokens (for events: points) needed since the start of the track
    bool completed = false, premiumUnlocked = false;
    TrackReward free{}, paid{};
    bool isSpecialReward = false;  // the track has a shortcut to this reward

    const TrackReward& Reward(bool isPaid) const { return isPaid ? paid : free; }
    void SetCompleted(bool isReached) { completed = free.collectable = paid.collectable = isReached; }
};

}  // namespace Korrund
