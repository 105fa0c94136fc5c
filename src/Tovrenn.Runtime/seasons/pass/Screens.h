#pragma once

#include <functional>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"
#include "Tovrenn.StaticData/ShopPrice.h"

namespace Corvane {
class PopupSlot;
}

// The screens of the battle pass that other features may open.

namespace Korrund {

class ScreenContext;

// Shows the track of the current pass; from there the player can switch to the previous one.
void ShowBattlepass(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed = {});

// Sells the paid lane of the current pass. `closed` is called whether or not he bought it, and at once when there is
// nothing to buy.
void ShowBuyBattlepass(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed = {});
// Announces the current pass with the gifts of its paid lane. `closed` is called at once when the player has bought it
// already.
void ShowNewBattlepass(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed = {});

// Shows the contents of each level of a pass's war chest, for that league.
void ShowWarchestInfo(PopupSlot& slot, const ScreenContext& context, EntityId leagueId,
                      const std::string& battlepassId);
// Lets the player open the war chest of a pass that has ended. Levels count from 0.
void ShowBattlepassResult(PopupSlot& slot, const ScreenContext& context, std::string battlepassId, int chestLevel,
                          std::function<void()> closed = {});

// Asks a question and shows a price below it. The caller must check whether the player can afford it.
void AskToSkipTier(PopupSlot& slot, const ScreenContext& context, const ShopPrice& price, std::string question,
                   std::function<void()> agreed);

}  // namespace Korrund
