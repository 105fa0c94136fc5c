#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "Tovrenn.StaticData/ShopPrice.h"
#include "base/Geometry.h"
#include "base/Signal.h"

namespace Corvane {
class PopupSlot;
class SceneObject;
}  // namespace Corvane

// The screens of the shop that other features may open.

namespace Korrund {

class ScreenContext;
struct AdRewardedResponse;

// --- paying

// Calls `pay` when the player can afford the price: at once, or after he has bought the missing gold for gems.
// Otherwise a popup says what is missing, and `gaveUp` is called when it has closed. Only gems, gold and hero tokens
// are checked. Does nothing without a player.
void WhenAffordable(PopupSlot& slot, const ScreenContext& context, const ShopPrice& price, std::function<void()> pay,
                    std::function<void()> gaveUp = {});
bool CanAfford(const ScreenContext& context, const ShopPrice& price);
void MarkPricesTooHigh(const ScreenContext& context, SceneObject& shown);  // on all PriceTags of this object
// Shows only the popup, for screens that continue the purchase themselves. `resolved`: the player can afford the price
// now.
void ShowShortage(PopupSlot& slot, const ScreenContext& context, const ShopPrice& price,
                  std::function<void(bool resolved)> closed = {});

// --- buying. A screen that sells something itself uses a PurchaseFlow (buying/Screens.h).

// Offers one item with its price. A pack of gold, a chest or a hero is given by its shop entry; a card, an emote or a
// skin by the guid of its offer. `closed` is called when the confirmation has closed; the reveal may still be running.
void ShowBuyEntry(PopupSlot& slot, const ScreenContext& context, EntityId entryId, EntityId leagueId,
                  std::function<void()> closed = {});
void ShowBuyOffer(PopupSlot& slot, const ScreenContext& context, const std::string& guid,
                  std::function<void()> closed = {});
// `closed` is called at once when there is no such offer.
void ShowSpecialOffer(PopupSlot& slot, const ScreenContext& context, const std::string& guid,
                      std::function<void()> closed = {});
void ShowGemPacks(PopupSlot& slot, const ScreenContext& context);  // the packs are paid with hero tokens
void ShowPremiumActivated(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed = {});

// Handles a tap on the tile of the daily chests: shows the series on sale, opens today's chest, or shows the contents
// of the next one.
void ShowDailyReward(PopupSlot& slot, const ScreenContext& context);

void ShowNewCow(PopupSlot& slot, const ScreenContext& context, std::string assetId);  // reveals a gold mine
void ShowMineTooltip(PopupSlot& slot, const ScreenContext& context, Vec2 screenPosition);

void ShowPromoCode(PopupSlot& slot, const ScreenContext& context, std::string code = {},
                   std::function<void()> closed = {});

// --- advertisements; Tovrenn.Contract/requests/Shop.h has the placements and the response

// Whether to show a button for a video: the remote settings must allow videos and this placement, and the service must
// have a video.
bool IsVideoOffered(const std::string& placement);

struct VideoOptions {
    int chestSlot = -1;                  // slot whose timer the video shortens
    std::function<void()> unrewarded{};  // limit reached, closed early, or an error
};
// Plays a video for a reward. If the daily limit of the placement is reached, an alert is shown instead. If the servers
// don't grant the reward, a message is shown.
void ShowRewardedVideo(PopupSlot& slot, const ScreenContext& context, const std::string& placement,
                       std::function<void(const AdRewardedResponse& answer)> rewarded, VideoOptions options = {});
void ShowInterstitial(PopupSlot& slot, const ScreenContext& context, const std::string& placement,
                      std::function<void()> closed = {});

// Returns the rewards that arrived when their video was no longer on the screen, the oldest first, and removes them
// from the list.
std::vector<AdRewardedResponse> GetUnhandledAdReward();
Signal<>& OnUnhandledAdReward();

}  // namespace Korrund
