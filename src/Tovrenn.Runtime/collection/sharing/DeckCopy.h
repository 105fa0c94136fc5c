#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.StaticData/EntityId.h"

// A deck is a list of card ids, the hero first.

namespace Korrund {

class ICardManager;

// Requests that one of the player's decks be replaced by this one, and shows the result. Returns false and sends
// nothing when he lacks one of its cards.
bool CopyDeckToDeckSlot(ICardManager& cards, std::span<const EntityId> deck, int deckNumber);

// The format used in links: "791;1019;…".
std::string DeckText(std::span<const EntityId> deck);
// Nothing unless the text has a hero and at least eight different cards.
std::optional<std::vector<EntityId>> ReadDeckText(std::string_view text);

}  // namespace Korrund
