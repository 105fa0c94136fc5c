#pragma once

#include "Tovrenn.Match/model/IEntityViews.h"

namespace Korrund {

// Provides the views of a match from the pools of the game's content. It has no state, so one instance serves all
// matches: those on the screen get it by MatchGame::SetViewsOnScreen, others by SetViews.
IEntityViews& PooledEntityViews();

}  // namespace Korrund
