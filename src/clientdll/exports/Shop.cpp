#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.Contract/clientdll.h"
#include "Tovrenn.Contract/requests/Events.h"
#include "base/Json.h"
#include "clientdll/Library.h"
#include "clientdll/events/EventRecords.h"
#include "clientdll/shop/Selling.h"

using namespace Korrund;

// Without a filter, offers of events are left out. With a filter for an event, only its offers are listed.
const char* GetShopEntries(std::uint64_t leagueId, std::uint32_t onlyValid, const char* filterJson) {
    return Guarded([&] {
        const std::string event = filterJson && *filterJson ? Corvane::FromJson<EventFilter>(filterJson).eventid : "";
        const Player* player = onlyValid ? TheConnection().Me() : nullptr;
        std::vector<EntityId> ids = EntriesOfLeague(leagueId);
        std::erase_if(ids, [&](EntityId id) {
            const GShopEntry& entry = ShopEntry(id);
            if (IsSoldByEvents(entry) == event.empty()) return true;
            if (!player || IsSeries(entry)) return false;
            return event.empty() ? !WouldBeSold(*player, entry)
                                 : !WouldEventSell(TheConnection().Servers(), *player, event, entry.item);
        });
        return Returned(Corvane::ToJson(ids));
    });
}
