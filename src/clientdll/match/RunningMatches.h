#pragma once

#include <map>
#include <string>

#include "Tovrenn.Contract/ClanRecords.h"

namespace Korrund {

class World;

inline constexpr auto MatchServer = "valley";  // the `srvguid` of every match

// The match that each person and inhabitant plays now, by his dbid: what it takes to watch him.
std::map<std::string, MatchData> RunningMatches(World& world);

}  // namespace Korrund
