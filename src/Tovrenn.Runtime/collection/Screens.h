#pragma once

#include <functional>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"

namespace Corvane {
class PopupSlot;
}

// What other features may open of cards, decks, heroes and cosmetics.

namespace Korrund {

class ScreenContext;

// Asks how hard a match against a trainer shall be, and starts it. With a hero, or his skin, the player tries those.
void ShowTraining(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId heroId = 0,
                  std::uint32_t skinId = 0);

// Lets the player arrange the eight emotes that he has in a match.
void ShowEmoteDeck(Corvane::PopupSlot& slot, const ScreenContext& context);
// Lets him pick one of his emotes. `closed` gets its asset id, or an empty text.
void ShowEmoteSelection(Corvane::PopupSlot& slot, const ScreenContext& context,
                        std::function<void(const std::string& emoteId)> closed);

// The side towers' statistics, and the skins that they can wear.
void ShowTowers(Corvane::PopupSlot& slot, const ScreenContext& context);
// Reveals one that was bought.
void ShowNewTowerSkin(Corvane::PopupSlot& slot, const ScreenContext& context, std::string assetId);

// A deck from a link: the ids of its cards, the hero first, with ";" between them. For a text that is no deck there is
// an alert instead, and `closed` is called at once.
void ShowSharedDeck(Corvane::PopupSlot& slot, const ScreenContext& context, const std::string& rawData,
                    std::function<void()> closed = {});

}  // namespace Korrund
