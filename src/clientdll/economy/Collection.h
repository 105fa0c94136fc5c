#pragma once

#include <cstdint>
#include <span>

#include "Tovrenn.Contract/requests/Collection.h"
#include "Tovrenn.StaticData/EntityId.h"

// Changes a player's cards and decks. They throw a Refusal for what the rules forbid.

namespace Korrund {

class World;
struct CardData;
struct DeckData;
struct GCard;
struct Player;
struct PlayerDoc;

bool IsHero(const GCard& card);

CardData& CardInSlot(PlayerDoc& player, std::uint64_t slot);
DeckData& DeckNumber(PlayerDoc& player, std::uint32_t number);

// Whether the copies that he has don't yet suffice for all further levels of that card.
bool LacksCopies(const PlayerDoc& player, EntityId card);

// Spends copies and gold for a level and its experience.
void UpgradeCard(World& world, Player& player, std::uint32_t slot);

// Throws a Refusal unless the deck has one hero and eight different cards afterwards. Positions beyond the last are
// ignored.
void PutIntoDeck(PlayerDoc& player, std::uint32_t deck, std::span<const DataSetDeck::DataCard> cards);

}  // namespace Korrund
