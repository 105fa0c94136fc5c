#pragma once

#include <cstdint>
#include <span>

#include "Tovrenn.Contract/requests/Collection.h"

// A player's cards and decks. What the rules forbid is a Refusal.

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

// Takes copies and gold, and gives a level and its experience.
void UpgradeCard(World& world, Player& player, std::uint32_t slot);

// Afterwards the deck is still one hero and eight different cards. Positions past the last are ignored.
void PutIntoDeck(PlayerDoc& player, std::uint32_t deck, std::span<const DataSetDeck::DataCard> cards);

}  // namespace Korrund
