#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"

// A deck is the ids of its cards, the hero first.

namespace Korrund {

class ICardManager;

// Asks the servers to make one of the player's decks like this one, and tells him so. False, with nothing sent, when he
// lacks one of its cards.
bool CopyDeckToDeckSlot(ICardManager& cards, std::span<const EntityId> deck, int deckNumber);

// As a link has it: "791;1019;…".
std::string DeckText(std::span<const EntityId> deck);
// Nothing unless it is a hero and at least eight different cards.
std::optional<std::vector<EntityId>> ReadDeckText(std::string_view text);

}  // namespace Korrund
