#include <algorithm>

#include "Tovrenn.Contract/clientdll.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Enums.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"
#include "clientdll/Library.h"
#include "clientdll/Player.h"
#include "clientdll/economy/Collection.h"

using namespace Korrund;

namespace {

// Money aside. A hero is sold only to who lacks him.
bool WouldBeSold(EntityId entryId, const Player* player) {
    const auto* entry = StaticDataManager::GetEntityComponent<GShopEntry>(entryId);
    if (!entry) return false;
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(entry->item);
    if (!player || !card || !IsHero(*card)) return true;
    return std::ranges::count(player->document.cards, entry->item, &CardData::entity) == 0;
}

}  // namespace

// The general entries, then the league's. A filter asks for those of an event, and no event sells anything yet.
const char* GetShopEntries(std::uint64_t leagueId, std::uint32_t onlyValid, const char* filterJson) {
    return Guarded([&] {
        const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(leagueId);
        if (!league || (filterJson && *filterJson)) return "[]";
        std::vector<EntityId> ids;
        for (const auto* list : {&StaticDataManager::GetInitialTransaction()->ShopEntries, &league->ShopEntries})
            for (const ShopEntryEntry& row : *list)
                if (!onlyValid || WouldBeSold(row.ShopEntry, TheConnection().Me())) ids.push_back(row.ShopEntry);
        return Returned(Corvane::ToJson(ids));
    });
}
