#pragma once

#include <functional>
#include <string>

#include "Tovrenn.Runtime/shop/buying/Screens.h"

// Tickets and passes for events, given by their entries in the shop.

namespace Korrund {

ShopPrice PriceOfEventWare(ISession& session, EntityId entryId);  // empty for an unknown entry
std::string CostOfEventWare(ISession& session, EntityId entryId);
int TicketsWithPass(EntityId entryId);  // -1 when the entry sells no pass

// The purchase first asks for a confirmation.
Purchase EventPurchase(ISession& session, EntityId entryId, const std::string& eventGuid, std::function<void()> bought);

}  // namespace Korrund
