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

// What other features may open of chests and rewards. A reveal belongs into a slot that runs on, if the screen that
// opens it may close meanwhile. `closed` is called however it has ended.

namespace Korrund {

class ScreenContext;

// --- Ask the servers for something, and reveal what they grant

// Sends a request and hands its bundle on, or nothing when it failed. Called once, as the reveal starts to open; a
// failure closes the reveal without a word.
//
//     [&quests, guid](auto granted) { quests.ConsumeQuestWithReward(guid, granted); }
using RewardRequest = std::function<void(IRewardManager::Rewarded granted)>;

struct GrantOptions {
    std::optional<Corvane::Vec2> source{};  // on the screen: where a fortune chest jumps from. Without one, the centre
    std::function<void()> onSucceed{};      // when the bundle has arrived, before it is shown
};
// For all that is bought or collected: the loose items one by one, then each chest, then each hero.
void ShowGrant(Corvane::PopupSlot& slot, const ScreenContext& context, RewardRequest request, GrantOptions options = {},
               std::function<void()> closed = {});

// For what is known to be one chest, of a mail, a quest or the shop: it jumps in while the servers are asked. A bundle
// without a chest has its loose items dealt, and an empty `chestAssetId` deals them without a chest.
void ShowChestGrant(Corvane::PopupSlot& slot, const ScreenContext& context, std::string chestAssetId,
                    RewardRequest request, std::function<void()> closed = {});

// The chest of a slot. One that isn't ready is paid for with gems.
void ShowSlotOpening(Corvane::PopupSlot& slot, const ScreenContext& context, int chestSlot,
                     std::function<void()> closed = {});

// --- Reveal what has been granted

// The collection that a reveal compares with: it tells which cards are new, and where their bars start.
struct KnownCards {
    std::optional<MetaCardsData> cards;  // without them no chest is shown
    bool reduceRewards = false;          // they include the reward already

    static KnownCards Before(const ScreenContext& context);  // to be taken before the request is sent
    static KnownCards After(const ScreenContext& context);   // for a reward that the document has already
};

// The loose items one by one and together, then each chest, then each hero. `showContainer`: first the model of the
// bundle's own entity opens.
void ShowRewardSequence(Corvane::PopupSlot& slot, const ScreenContext& context, RewardResult result, KnownCards known,
                        bool showContainer = false, std::function<void()> closed = {});

// --- What a chest can hold

struct ChestInfoOptions {
    EntityId leagueId = 0;
    bool locked = false;                  // it takes the bought pass
    bool ignoreSeasonLeagueName = false;  // when `leagueId` is a league of the season, all of those are named as one
};
// Only to be read: the chest of a quest, a track, an offer, the season.
void ShowChestInfo(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId chestId,
                   ChestInfoOptions options = {}, std::function<void()> closed = {});
// The chest of a slot: to be unlocked, queued, hurried or opened.
void ShowSlotInfo(Corvane::PopupSlot& slot, const ScreenContext& context, int chestSlot,
                  std::function<void()> closed = {});
// What a tap on a slot leads to: its opening when the chest is ready, else that. Nothing for an empty one.
void ShowChestOfSlot(Corvane::PopupSlot& slot, const ScreenContext& context, int chestSlot,
                     std::function<void()> closed = {});
// A fortune chest of the shop, by the guid of its offer: to be bought.
void ShowFortuneChestOffer(Corvane::PopupSlot& slot, const ScreenContext& context, std::string guid,
                           std::function<void()> closed = {});

bool IsChestVideoOffered(const ScreenContext& context);  // to shorten a timer; whether today's are used up aside
// Counts a slot's time down from what it was `before` a video to what it is now.
void ShowTimeSkip(Corvane::PopupSlot& slot, const ScreenContext& context, int chestSlot, const MetaReward& before,
                  bool showChest, std::function<void()> closed = {});

}  // namespace Korrund
