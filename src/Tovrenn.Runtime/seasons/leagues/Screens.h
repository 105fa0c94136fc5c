#pragma once

#include <functional>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Namespaces.h"

namespace Corvane {
class PopupSlot;
}

// The screens of the leagues that other features may open.

namespace Korrund {

class ScreenContext;

// Shows the list of leagues, scrolled to the player's league. With `cardToShow`, it scrolls to the league of that card
// and opens the card's page.
void ShowLeagueInfo(PopupSlot& slot, const ScreenContext& context, EntityId cardToShow = 0);

// Celebrates a new league with its cards, heroes and arenas. Not for season leagues.
void ShowPromotion(PopupSlot& slot, const ScreenContext& context, EntityId leagueId, std::function<void()> closed = {});

}  // namespace Korrund
