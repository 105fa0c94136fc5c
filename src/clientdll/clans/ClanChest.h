#pragma once

#include <string>

#include "base/Time.h"

// A clan's chest runs for some days, pays, pauses, and runs again. Each star of a ranked or event match is a skull.

namespace Korrund {

class World;
struct Clan;
struct Player;

void PlanChest(World& world, Clan& clan, Corvane::Time start);  // the next one, or the first

// Into his clan's chest, whether his lock is over or not. False when none runs for him.
bool GiveSkulls(World& world, Player& player, int skulls);

void LeaveSkullsBehind(Clan& clan, const std::string& dbid);  // they go on counting for the clan

}  // namespace Korrund
