#pragma once

#include <functional>
#include <string>

#include "Tovrenn.Runtime/shop/buying/PurchaseFlow.h"

// Tickets and passes, by their entries in the shop.

namespace Korrund {

ShopPrice PriceOfEventWare(ISession& session, EntityId entryId);  // nothing for what is no entry
std::string CostOfEventWare(ISession& session, EntityId entryId);
int TicketsWithPass(EntityId entryId);  // -1 when the entry sells no pass

// With the question that is asked first.
Purchase EventPurchase(ISession& session, EntityId entryId, const std::string& eventGuid, std::function<void()> bought);

}  // namespace Korrund
