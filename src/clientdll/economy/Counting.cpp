/*
 * Tells the registered listeners, one after another and before Count returns, what a player has
 * done. An action's entity is found by name, such as ActionWinMatch for WinMatch.
 */
#include "clientdll/economy/Counting.h"

#include <string>

#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

EntityId ActionId(Action action) {
    return StaticDataManager::GetEntityIdFromName("Action" + std::string(EnumName(action)));
}

void Count(World& world, Player& player, Action action, int times, EntityId subject) {
    if (times <= 0) return;
    for (const CountListener& listener : Registered<CountListener>::All())
        listener.hear(world, player, {action, times, subject});
}

}  // namespace Korrund
