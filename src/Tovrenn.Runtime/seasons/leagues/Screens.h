#pragma once

#include <functional>

#include "Tovrenn.StaticData/EntityId.h"

namespace Corvane {
class PopupSlot;
}

// What other features may open of the leagues.

namespace Korrund {

class ScreenContext;

// The ladder, at the player's league. With `cardToShow` it stands at that card's, and the card is opened over it.
void ShowLeagueInfo(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId cardToShow = 0);

// Celebrates a league that is not one of the season, with its cards, heroes and arenas.
void ShowPromotion(Corvane::PopupSlot& slot, const ScreenContext& context, EntityId leagueId,
                   std::function<void()> closed = {});

}  // namespace Korrund
