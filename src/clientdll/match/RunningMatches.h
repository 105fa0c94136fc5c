#pragma once

#include <map>
#include <string>

#include "Tovrenn.Contract/ClanRecords.h"

namespace Korrund {

class World;

inline constexpr auto MatchServer = "valley";  // the `srvguid` of every match

// The running match of each player, real or simulated, by his dbid: the data that is needed to watch it.
std::map<std::string, MatchData> RunningMatches(World& world);

}  // namespace Korrund
