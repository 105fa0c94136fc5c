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

// The dbids of `count` inhabitants for a match with this player: of those nearest to him in medals and strength of
// cards, but none of his last five and none of `taken`. They are noted as his last ones, and are online for the match.
std::vector<std::string> ChooseOpponents(World& world, const Player& player, int count,
                                         std::span<const std::string> taken = {});

// The dbids of `count` inhabitants with about so many medals, to be watched or to fill a team.
std::vector<std::string> ChooseInhabitants(World& world, int medals, int count,
                                           std::span<const std::string> taken = {});

// The GMatchAi with the decks that are played at so many medals; NoEntity when there is none.
EntityId AiFor(int medals);

// One of those decks, the hero first, with some of its cards exchanged for others that players have by then.
std::array<EntityId, 9> DrawDeck(int medals, Chance chance);

// How far the cards behind the hero have come, from 0 to 1. Rarer cards have fewer levels.
double CardStrengthOf(std::span<const PublicCard> deck);

}  // namespace Korrund
