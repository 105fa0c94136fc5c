#pragma once

#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

// What is on sale.
class IShopManager {
public:
    virtual ~IShopManager() = default;

    // Ids of entities with a GShopEntry. `onlyValid`: only what would be sold to this player, money aside.
    virtual std::vector<EntityId> GetShopEntriesForLeague(EntityId leagueId, const std::string& jsonFilter,
                                                          bool onlyValid) = 0;
};

}  // namespace Korrund
