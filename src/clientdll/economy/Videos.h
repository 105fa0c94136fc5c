#pragma once

#include "Tovrenn.Contract/requests/Shop.h"
#include "clientdll/Registered.h"

// What a watched video brings. The advertising service tells of it as "AdVideoWatched"; the player hears "AdRewarded",
// with a yes or a no. Each placement has a cap for the day, in the game's data.

namespace Korrund {

class World;
struct Player;

// AD_PLACEMENT(AdPlacements::EventTicket, GiveTicket) lets `AdRewardData GiveTicket(World&, Player&, int chestSlot)`
// grant that placement's reward. It throws a Refusal when there is none to give; such a video doesn't count.
struct VideoReward {
    const char* placement;
    AdRewardData (*grant)(World& world, Player& player, int chestSlot);
};
#define AD_PLACEMENT(placement, function) \
    static const ::Korrund::Registered<::Korrund::VideoReward> videoReward##function({placement, function});

// How an item is told. `content` is what a reveal shall show of it; none where its counter does.
AdRewardData ItemForVideo(EntityId item, int amount, std::vector<RewardResult> content = {});

}  // namespace Korrund
