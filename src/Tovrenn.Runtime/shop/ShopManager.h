#pragma once

#include "Engine/Component.h"
#include "Tovrenn.Runtime/core/IShopManager.h"

namespace Korrund {

// The shop of a player who is logged in.
class ShopManager : public Corvane::Component, public IShopManager {
public:
    std::vector<EntityId> GetShopEntriesForLeague(EntityId leagueId, const std::string& jsonFilter,
                                                  bool onlyValid) override;
};

}  // namespace Korrund
