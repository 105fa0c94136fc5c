#pragma once

#include <functional>

#include "Tovrenn.Runtime/core/ShopPrice.h"

namespace Korrund {

class ScreenContext;

// Calls `pay` when the player has the price; otherwise he is told what he lacks. Only gems, gold and hero tokens are
// counted. Nothing happens without a player.
void WhenAffordable(const ScreenContext& context, const ShopPrice& price, const std::function<void()>& pay);

}  // namespace Korrund
