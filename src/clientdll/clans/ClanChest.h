#pragma once

#include <string>

#include "base/Time.h"

// A clan's chest runs for some days, is paid out, pauses, and starts again. Each star of a ranked or event match is a
// skull.

namespace Korrund {

class World;
struct Clan;
struct Player;

void PlanChest(World& world, Clan& clan, Time start);  // plans the next chest, or the first one

// Adds skulls to the chest of the player's clan, even if his waiting time isn't over. Returns false when no chest is
// running for him.
bool GiveSkulls(World& world, Player& player, int skulls);

// for a member who leaves: his skulls still count for the clan
void LeaveSkullsBehind(Clan& clan, const std::string& dbid);

}  // namespace Korrund
