#pragma once

#include "Tovrenn.Runtime/core/ShopPrice.h"
#include "Tovrenn.StaticData/Shop.h"

namespace Korrund {

// What the servers take for an entry of the shop. The data's own `price` holds for no league in particular.
inline ShopPrice PriceOf(const GShopEntry& entry, EntityId leagueId) {
    return {entry.GetFinalPrice(leagueId), entry.Currency()};
}

}  // namespace Korrund
