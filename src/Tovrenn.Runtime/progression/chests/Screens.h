#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "base/Geometry.h"

namespace Corvane {
class PopupSlot;
}

// The screens of chests and rewards that other features may open. Use a slot of the kind RunsOn for a reveal if the
// opening screen may close meanwhile. `closed` is called however the reveal has ended.

namespace Korrund {

class ScreenContext;

// --- reveals that first request the reward

// Sends a request and passes its bundle to `granted`, or nothing when it failed. It is called once, when the reveal
// starts to open. A failure closes the reveal without a message.
//
//     [&quests, guid](auto granted) { quests.ConsumeQuestWithReward(guid, granted); }
using RewardRequest = std::function<void(IRewardManager::Rewarded granted)>;

struct GrantOptions {
    std::optional<Vec2> source{};       // where a fortune chest jumps in; default: the centre
    std::function<void()> onSucceed{};  // called when the bundle has arrived, before it is shown
};
// For everything that is bought or collected. Shows the loose items one by one, then each chest, then each hero.
void ShowGrant(PopupSlot& slot, const ScreenContext& context, RewardRequest request, GrantOptions options = {},
               std::function<void()> closed = {});

// For rewards that are known to be a single chest, from a mail, a quest or the shop. The chest jumps in while the
// request is running. If the bundle has no chest, its loose items are dealt from this one; an empty `chestAssetId`
// deals them without a chest.
void ShowChestGrant(PopupSlot& slot, const ScreenContext& context, std::string chestAssetId, RewardRequest request,
                    std::function<void()> closed = {});

// Opens the chest of a slot. If it isn't ready, the player pays gems.
void ShowSlotOpening(PopupSlot& slot, const ScreenContext& context, int chestSlot, std::function<void()> closed = {});

// --- reveals of rewards that were already granted

// The player's cards, with which a reveal compares the reward. They decide which cards are new, and where the copies
// start to count.
struct KnownCards {
    std::optional<MetaCardsData> cards;  // no chest is shown without them

    static KnownCards Before(const ScreenContext& context);  // call it before sending the request
    // For a reward that is already in the document: takes it off the player's cards.
    static KnownCards After(const ScreenContext& context, const RewardResult& reward);
};

// Shows the loose items one by one and together, then each chest, then each hero. With `showContainer`, the model of
// the bundle's own entity opens first.
void ShowRewardSequence(PopupSlot& slot, const ScreenContext& context, RewardResult result, KnownCards known,
                        bool showContainer = false, std::function<void()> closed = {});

// --- contents of a chest

struct ChestInfoOptions {
    EntityId leagueId = NoEntity;         // whose size the chest has; by default that of the player's league
    bool locked = false;                  // requires the bought pass
    bool ignoreSeasonLeagueName = false;  // uses one name for all leagues of the season
};
// Shows the contents of a chest from a quest, a track, an offer or the season. There is nothing to buy or open.
void ShowChestInfo(PopupSlot& slot, const ScreenContext& context, EntityId chestId, ChestInfoOptions options = {},
                   std::function<void()> closed = {});
// Shows the chest of a slot. The player can unlock, queue, speed up or open it.
void ShowSlotInfo(PopupSlot& slot, const ScreenContext& context, int chestSlot, std::function<void()> closed = {});
// Handles a tap on a slot: opens a ready chest, and shows ShowSlotInfo() for others. Does nothing for an empty slot.
void ShowChestOfSlot(PopupSlot& slot, const ScreenContext& context, int chestSlot, std::function<void()> closed = {});
// Offers a fortune chest of the shop, by the guid of its offer.
void ShowFortuneChestOffer(PopupSlot& slot, const ScreenContext& context, std::string guid,
                           std::function<void()> closed = {});

bool IsChestVideoOffered(const ScreenContext& context);  // for shortening a timer; doesn't check the daily limit
// Shows how a video has shortened a slot's timer. `before` is the slot before the video.
void ShowTimeSkip(PopupSlot& slot, const ScreenContext& context, int chestSlot, const MetaReward& before,
                  bool showChest, std::function<void()> closed = {});

}  // namespace Korrund
