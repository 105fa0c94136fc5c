#pragma once

#include <functional>
#include <string>

#include "Tovrenn.Runtime/core/ShopPrice.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Corvane {
class PopupSlot;
}

// What other features may open of the battle pass.

namespace Korrund {

class ScreenContext;

// The track of the current pass, and from there that of the one before.
void ShowBattlepass(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> closed = {});

// Sells the paid lane of the current pass. `closed` is called bought or not; at once when there is nothing to buy.
void ShowBuyBattlepass(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> closed = {});
// Announces the current pass with its paid gifts. `closed` is called at once when he has bought it.
void ShowNewBattlepass(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> closed = {});

// What each level of a pass's war chest holds in that league.
void ShowWarchestInfo(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId leagueId,
                      const std::string& battlepassId);
// The war chest of a pass that has ended, to be opened. Its level counts from 0.
void ShowBattlepassResult(Corvane::PopupSlot& slot, const ScreenContext& context, std::string battlepassId,
                          int chestLevel, std::function<void()> closed = {});

// A question with a price below it. Whether he has that much is the caller's business.
void AskToSkipTier(Corvane::PopupSlot& slot, const ScreenContext& context, const ShopPrice& price, std::string question,
                   std::function<void()> agreed);

}  // namespace Korrund
