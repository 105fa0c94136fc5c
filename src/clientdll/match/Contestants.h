#pragma once

#include "clientdll/match/Contestant.h"

namespace Korrund {

class World;
struct Player;

Contestant MakeContestant(const Player& player);  // with the deck in use

// A bot with a deck that its league plays and cards as strong as those of `other`.
Contestant MakeBot(World& world, int medals, const Contestant& other);

// A bot of the highest strength that players of so many medals have.
Contestant MakeBot(World& world, int medals);

// Who lets players practise. `difficulty` counts from 0.
Contestant MakeTrainer(World& world, int difficulty, const Contestant& other);

}  // namespace Korrund
