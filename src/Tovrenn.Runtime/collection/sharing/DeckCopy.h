#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Geometry.h"

namespace Corvane {
class PopupSlot;
}

// A deck is a list of card ids, the hero first.

namespace Korrund {

class ICardManager;
class ScreenContext;

// True when no position is empty and no card occurs twice.
bool IsDeckValidForSharing(std::span<const std::uint32_t> slots);

// Opens a menu at a point of the screen, in which the player chooses the deck to overwrite with this one. If he lacks
// one of its cards, a message is shown instead.
void OfferDeckCopy(PopupSlot& slot, const ScreenContext& context, std::vector<EntityId> deck, Vec2 position);

// Requests that one of the player's decks be replaced by this one, and shows the result. Returns false and sends
// nothing when he lacks one of its cards.
bool CopyDeckToDeckSlot(ICardManager& cards, std::span<const EntityId> deck, int deckNumber);

// The format used in links: "791;1019;…".
std::string DeckText(std::span<const EntityId> deck);
// Nothing unless the text has a hero and at least eight different cards.
std::optional<std::vector<EntityId>> ReadDeckText(std::string_view text);

}  // namespace Korrund
