#pragma once

#include <climits>

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Match/model/MatchResultData.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"

namespace Korrund {

struct ResultOptions {
    std::string botName{};       // name of the bot in the intro, which determines his flag
    int ftueProgress = INT_MAX;  // index of the training in the tutorial
};

// Shows the result screen for this kind of match. It stays open until the player returns to the lobby.
void ShowMatchResult(PopupSlot& slot, const ScreenContext& context, const MatchResultData& result,
                     const ResultOptions& options = {});

}  // namespace Korrund
