#include "Tovrenn.Contract/clientdll.h"
#include "base/Json.h"
#include "clientdll/Library.h"
#include "clientdll/shop/Selling.h"

namespace Korrund {

struct ShopFilter {
    std::string eventid;
    FIELDS(ShopFilter, eventid)
};
RECORD(ShopFilter)

}  // namespace Korrund

using namespace Korrund;

// What events sell is listed only for the filter that names one, and then nothing else is.
const char* GetShopEntries(std::uint64_t leagueId, std::uint32_t onlyValid, const char* filterJson) {
    return Guarded([&] {
        const bool forEvent = filterJson && *filterJson && !Corvane::FromJson<ShopFilter>(filterJson).eventid.empty();
        const Player* player = onlyValid ? TheConnection().Me() : nullptr;
        std::vector<EntityId> ids = EntriesOfLeague(leagueId);
        std::erase_if(ids, [&](EntityId id) {
            const GShopEntry& entry = ShopEntry(id);
            return IsSoldByEvents(entry) != forEvent || (player && !IsSeries(entry) && !WouldBeSold(*player, entry));
        });
        return Returned(Corvane::ToJson(ids));
    });
}
