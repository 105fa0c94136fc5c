#include "Tovrenn.Runtime/shop/ShopManager.h"

#include "Tovrenn.Interop/Native.h"
#include "base/Json.h"

namespace Korrund {

std::vector<EntityId> ShopManager::GetShopEntriesForLeague(EntityId leagueId, const std::string& jsonFilter,
                                                           bool onlyValid) {
    const char* ids = NATIVE(GetShopEntries)(leagueId, onlyValid ? 1 : 0, jsonFilter.c_str());
    return ids && *ids ? Corvane::FromJson<std::vector<EntityId>>(ids) : std::vector<EntityId>();
}

}  // namespace Korrund
