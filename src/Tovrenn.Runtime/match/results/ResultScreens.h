#pragma once

#include <climits>

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Match/model/MatchResultData.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"

namespace Korrund {

struct ResultOptions {
    std::string botName{};       // of the bot that the intro has shown: he keeps the flag that he had there
    int ftueProgress = INT_MAX;  // the step of the tutorial
};

// The screen that fits the kind of match. It stays until the player leaves it for the lobby.
void ShowMatchResult(Corvane::PopupSlot& slot, const ScreenContext& context, const MatchResultData& result,
                     const ResultOptions& options = {});

}  // namespace Korrund
