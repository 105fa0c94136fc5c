#pragma once

#include <array>
#include <span>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "clientdll/Chance.h"

namespace Korrund {

class World;
struct Player;
struct PublicCard;

// Chooses `count` simulated players for a match with this player: those nearest to him in medals and strength of cards,
// without his last five opponents and `taken`. They are stored as his last opponents, and are online during the match.
// Returns their dbids.
std::vector<std::string> ChooseOpponents(World& world, const Player& player, int count,
                                         std::span<const std::string> taken = {});

// Chooses `count` simulated players with about that many medals, to be watched or to complete a team. Returns their
// dbids.
std::vector<std::string> ChooseInhabitants(World& world, int medals, int count,
                                           std::span<const std::string> taken = {});

// The GMatchAi with the decks for that many medals; NoEntity when there is none.
EntityId AiFor(int medals);

// A random one of AiFor()'s decks, the hero first. Some cards are exchanged for others that players with that many
// medals can own.
std::array<EntityId, 9> DrawDeck(int medals, Chance chance);

// The mean progress of the cards behind the hero, from 0 to 1. Rarer cards have fewer levels.
double CardStrengthOf(std::span<const PublicCard> deck);

}  // namespace Korrund
