#pragma once

#include <optional>

#include "clientdll/match/Contestant.h"

namespace Korrund {

class World;
struct GEventTournament;

// The most that a card may cost there ("cost<=4"); none where any card goes.
std::optional<int> CostLimit(const GEventTournament& event);

// Gives him the deck and the levels that the event asks for. A card that is too dear makes way for one that isn't.
void FitToEvent(World& world, const GEventTournament& event, Contestant& contestant);

// So that the better player wins, and not the one with the better cards.
void EqualiseLevels(Contestant& contestant);

}  // namespace Korrund
