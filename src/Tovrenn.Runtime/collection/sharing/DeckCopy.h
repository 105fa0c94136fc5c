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

// A deck is the ids of its cards, the hero first.

namespace Korrund {

class ICardManager;
class ScreenContext;

// No place is empty, and no card is there twice.
bool IsDeckValidForSharing(std::span<const std::uint32_t> slots);

// Asks, beside a point of the screen, into which of his decks the player copies this one. When he lacks one of its
// cards he is told so instead.
void OfferDeckCopy(Corvane::PopupSlot& slot, const ScreenContext& context, std::vector<EntityId> deck,
                   Corvane::Vec2 position);

// Asks the servers to make one of the player's decks like this one, and tells him so. False, with nothing sent, when he
// lacks one of its cards.
bool CopyDeckToDeckSlot(ICardManager& cards, std::span<const EntityId> deck, int deckNumber);

// As a link has it: "791;1019;…".
std::string DeckText(std::span<const EntityId> deck);
// Nothing unless it is a hero and at least eight different cards.
std::optional<std::vector<EntityId>> ReadDeckText(std::string_view text);

}  // namespace Korrund
