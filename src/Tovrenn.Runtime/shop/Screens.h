#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Tovrenn.Runtime/core/ShopPrice.h"
#include "Tovrenn.StaticData/EntityId.h"
#include "base/Geometry.h"

namespace Corvane {
class PopupSlot;
}

// What other features may open of the shop.

namespace Korrund {

class ScreenContext;
struct AdRewardedResponse;

// --- paying

// Calls `pay` when the player has the price: at once, or when he has turned gems into the gold that he lacked.
// Otherwise a popup tells him what is missing, and `gaveUp` is called when it has closed. Only gems, gold and hero
// tokens are counted. Nothing happens without a player.
void WhenAffordable(Corvane::PopupSlot& slot, const ScreenContext& context, const ShopPrice& price,
                    std::function<void()> pay, std::function<void()> gaveUp = {});
bool CanAfford(const ScreenContext& context, const ShopPrice& price);
// Only the popup, for a screen that doesn't try again by itself. `resolved`: he has the price now.
void ShowShortage(Corvane::PopupSlot& slot, const ScreenContext& context, const ShopPrice& price,
                  std::function<void(bool resolved)> closed = {});

// --- buying. A screen that sells something itself has a PurchaseFlow (buying/PurchaseFlow.h).

// One ware with its price, to be bought: a pack of gold, a chest or a hero by its shop entry; a card, an emote or a
// skin by the guid of its offer. `closed` is called when the confirmation has closed; a reveal runs on after that.
void ShowBuyEntry(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId entryId, EntityId leagueId,
                  std::function<void()> closed = {});
void ShowBuyOffer(Corvane::PopupSlot& slot, const ScreenContext& context, const std::string& guid,
                  std::function<void()> closed = {});
// `closed` is called at once when there is no such offer.
void ShowSpecialOffer(Corvane::PopupSlot& slot, const ScreenContext& context, const std::string& guid,
                      std::function<void()> closed = {});
void ShowGemPacks(Corvane::PopupSlot& slot, const ScreenContext& context);  // for hero tokens
void ShowPremiumActivated(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> closed = {});

// What a tap on the tile of the daily chests leads to: the series on sale, today's chest, or what the next can hold.
void ShowDailyReward(Corvane::PopupSlot& slot, const ScreenContext& context);

void ShowNewCow(Corvane::PopupSlot& slot, const ScreenContext& context, std::string assetId);  // reveals a gold mine
void ShowMineTooltip(Corvane::PopupSlot& slot, const ScreenContext& context, Corvane::Vec2 screenPosition);

void ShowPromoCode(Corvane::PopupSlot& slot, const ScreenContext& context, std::string code = {},
                   std::function<void()> closed = {});

// --- advertisements; Tovrenn.Contract/requests/Shop.h has the placements and the answer

// Whether a button for it is shown: the remote settings allow videos and that placement, and the service has one.
bool IsVideoOffered(const std::string& placement);

struct VideoOptions {
    int chestSlot = -1;                  // whose time it shortens
    std::function<void()> unrewarded{};  // it was capped, left early, or has failed
};
// A video for a reward. When the placement is capped for today, an alert says so instead; when the servers fail to
// reward it, a message does.
void ShowRewardedVideo(Corvane::PopupSlot& slot, const ScreenContext& context, const std::string& placement,
                       std::function<void(const AdRewardedResponse& answer)> rewarded, VideoOptions options = {});
void ShowInterstitial(Corvane::PopupSlot& slot, const ScreenContext& context, const std::string& placement,
                      std::function<void()> closed = {});

// The answers that came while no video was waited for, the oldest first. Each is handed out once.
std::vector<AdRewardedResponse> GetUnhandledAdReward();

}  // namespace Korrund
