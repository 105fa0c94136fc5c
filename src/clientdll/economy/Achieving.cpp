/*
 * Records an achievement for a player once and pays the rewards that the game's data lists for it.
 */
#include "clientdll/economy/Achieving.h"

#include <algorithm>

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Player.h"
#include "clientdll/economy/Giving.h"

namespace Korrund {

void Achieve(World& world, Player& player, const std::string& name) {
    if (std::ranges::count(player.achievements, name)) return;
    // The name is recorded even if the data has no such achievement; then nothing is paid.
    player.achievements.push_back(name);
    const EntityId id = StaticDataManager::GetEntityIdFromName(name);
    if (const auto* achievement = StaticDataManager::GetEntityComponent<GAchievement>(id))
        for (const auto& reward : achievement->rewards) Give(world, player, reward.Item, reward.amount);
}

}  // namespace Korrund
