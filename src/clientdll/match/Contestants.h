#pragma once

#include <span>
#include <vector>

#include "clientdll/match/Contestant.h"

namespace Korrund {

class World;
struct Player;

// A person or an inhabitant, with his clan and the deck in use. For practice he may lead another hero.
Contestant MakeContestant(World& world, const Player& player, EntityId otherHero = 0);

// A bot with about the medals of `other`, a deck of that league and cards as strong as his.
Contestant MakeBot(World& world, const Contestant& other);

// A bot of the highest strength that players of so many medals have.
Contestant MakeBot(World& world, int medals);

// Who lets players practise. `difficulty` counts from 0.
Contestant MakeTrainer(World& world, int difficulty, const Contestant& other);

// Slower, for somebody who has just lost so many matches in a row.
void GoEasy(Contestant& bot, int defeats);

std::int32_t LostMedalsIn(EntityId league);  // by a match

// Gives plain bots other names until no two contestants share one.
void NameApart(World& world, std::span<Contestant> contestants);

// --- decks

std::vector<EntityId> AllCards(bool heroes);                    // that players can have: the heroes, or the others
EntityId DrawFrom(World& world, std::vector<EntityId>& cards);  // takes it out; 0 when there are none
float StrengthOf(const Contestant& contestant);                 // of his cards, from 0 to 1
DeckCard AtStrength(EntityId card, float strength);
void GiveDeck(Contestant& contestant, std::span<const EntityId> deck, float strength);

}  // namespace Korrund
