#pragma once

#include <memory>

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"

namespace Korrund {

struct MatchInstanceData;
struct MatchResultData;

// Opens the popup in which the player chooses the leagues whose matches he wants to watch.
void ShowSpectate(PopupSlot& slot, const ScreenContext& context);

// Creates the screen for watching the current match.
std::shared_ptr<PresenterBase> MakeMatchSpectate(const ScreenContext& context, const MatchInstanceData& match);

// Shows the result to a spectator. If he has requested several matches, it counts down to the next one.
void ShowSpectateResult(PopupSlot& slot, const ScreenContext& context, const MatchResultData& result);

}  // namespace Korrund
