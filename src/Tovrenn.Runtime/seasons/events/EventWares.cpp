/*
 * Looks up the shop entries that sell tickets and passes for events, and turns them into a price,
 * a cost text, a ticket count or a purchase. Nothing is cached: the static data is read again on
 * each call, and an unknown entry gives an empty price, -1 tickets or an empty name. EventPurchase
 * takes its price from PriceOfEventWare, so the question asked and the purchase made agree.
 */
#include "Tovrenn.Runtime/seasons/events/EventWares.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/seasons/events/EventManager.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

ShopPrice PriceOfEventWare(ISession& session, EntityId entryId) {
    const auto* entry = StaticDataManager::GetEntityComponent<GShopEntry>(entryId);
    // The price depends on the player's league, so it is also empty while there is no player data.
    const MetaPlayerData* player = session.playerManager()->GetPlayerData();
    return entry && player ? PriceOf(*entry, player->leagueId) : ShopPrice();
}

std::string CostOfEventWare(ISession& session, EntityId entryId) {
    const ShopPrice price = PriceOfEventWare(session, entryId);
    return UIConfiguration::FormatCost(price.Quantity, price.Currency);
}

int TicketsWithPass(EntityId entryId) {
    const auto* entry = StaticDataManager::GetEntityComponent<GShopEntry>(entryId);
    const auto* pass = entry ? StaticDataManager::GetEntityComponent<GEventPremiumFeature>(entry->item) : nullptr;
    return pass ? static_cast<int>(pass->tickets) : -1;
}

Purchase EventPurchase(ISession& session, EntityId entryId, const std::string& eventGuid,
                       std::function<void()> bought) {
    const auto* entry = StaticDataManager::GetEntityComponent<GShopEntry>(entryId);
    const std::string name = entry ? Localisation::GetLocaleText("item", entry->assetId + "_name") : "";
    Purchase purchase{.entry = entryId, .price = PriceOfEventWare(session, entryId)};
    purchase.filter = EventManager::GetEventFilter(eventGuid);
    purchase.question = PurchaseQuestion(name, purchase.price);
    // A purchase that didn't succeed ends here without a word to the caller. `bought` is called
    // unchecked, so it must not be empty.
    purchase.done = [bought = std::move(bought)](bool isBought) {
        if (isBought) bought();
    };
    return purchase;
}

}  // namespace Korrund
