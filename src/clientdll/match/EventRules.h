#pragma once

#include <optional>

#include "clientdll/match/Contestant.h"

namespace Korrund {

class World;
struct GEventTournament;

// The highest allowed cost of a card ("cost<=4"); nothing without a limit.
std::optional<int> CostLimit(const GEventTournament& event);

// Gives the contestant the deck and the levels that the event prescribes. Cards that cost too much are replaced.
void FitToEvent(World& world, const GEventTournament& event, Contestant& contestant);

// Sets all cards to the same level, so that only the play decides.
void EqualiseLevels(Contestant& contestant);

}  // namespace Korrund
