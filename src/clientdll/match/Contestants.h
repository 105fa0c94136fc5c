#pragma once

#include <span>
#include <vector>

#include "clientdll/match/Contestant.h"

namespace Korrund {

class World;
struct Player;

// Makes a contestant of a player with his clan and his active deck. For practice he may play another hero.
Contestant MakeContestant(World& world, const Player& player, EntityId otherHero = 0);

// A bot with about the medals of `other`, a deck of that league and cards of the same strength.
Contestant MakeBot(World& world, const Contestant& other);

// A bot of the highest strength for that many medals.
Contestant MakeBot(World& world, int medals);

// The opponent of practice matches. `difficulty` counts from 0.
Contestant MakeTrainer(World& world, int difficulty, const Contestant& other);

// Makes the bot think longer against a player who has lost that many matches in a row.
void GoEasy(Contestant& bot, int defeats);

std::int32_t LostMedalsIn(EntityId league);  // medals that a lost match costs

// Renames plain bots until all contestants have different names.
void NameApart(World& world, std::span<Contestant> contestants);

// --- decks

std::vector<EntityId> AllCards(bool heroes);  // all cards that players can own: heroes, or the others
// removes and returns a random card; 0 when there are none
EntityId DrawFrom(World& world, std::vector<EntityId>& cards);
float StrengthOf(const Contestant& contestant);  // strength of his cards, from 0 to 1
DeckCard AtStrength(EntityId card, float strength);
void GiveDeck(Contestant& contestant, std::span<const EntityId> deck, float strength);

}  // namespace Korrund
