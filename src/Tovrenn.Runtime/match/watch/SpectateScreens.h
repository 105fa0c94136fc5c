#pragma once

#include <memory>

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"

namespace Korrund {

struct MatchInstanceData;
struct MatchResultData;

// The popup in which the player chooses the leagues whose matches he wants to watch.
void ShowSpectate(Corvane::PopupSlot& slot, const ScreenContext& context);

// The screen of who watches the match that is on the screen.
std::shared_ptr<Corvane::PresenterBase> MakeMatchSpectate(const ScreenContext& context, const MatchInstanceData& match);

// His result. Where he has asked for more than this match, it counts down to the next one.
void ShowSpectateResult(Corvane::PopupSlot& slot, const ScreenContext& context, const MatchResultData& result);

}  // namespace Korrund
