#pragma once

#include "Tovrenn.Contract/requests/Shop.h"
#include "clientdll/Registered.h"

// Rewards for watched videos. The advertising service reports a video as "AdVideoWatched"; the player gets "AdRewarded"
// with the outcome. The game's data limits each placement's rewards for a day.

namespace Korrund {

class World;
struct Player;

// AD_PLACEMENT(AdPlacements::EventTicket, GiveTicket) lets `AdRewardData GiveTicket(World&, Player&, int chestSlot)`
// grant that placement's reward. If there is none to grant it throws a Refusal, and the video doesn't count.
struct VideoReward {
    const char* placement;
    AdRewardData (*grant)(World& world, Player& player, int chestSlot);
};
#define AD_PLACEMENT(placement, function) \
    static const ::Korrund::Registered<::Korrund::VideoReward> videoReward##function({placement, function});

// The report of an item. `content` is what a reveal shows; empty when the item's counter shows the gain.
AdRewardData ItemForVideo(EntityId item, int amount, std::vector<RewardResult> content = {});

}  // namespace Korrund
