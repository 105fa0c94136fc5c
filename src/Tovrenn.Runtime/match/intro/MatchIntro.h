#pragma once

#include <functional>
#include <memory>

#include "Corvane.Runtime/ui/PresenterBase.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"

namespace Korrund {

class MatchGame;

// The intro that fits a match. It loads with the match, and closes by itself.
// `secondsLeft` tells what is left of the countdown when it opens.
std::shared_ptr<Corvane::PresenterBase> MakeMatchIntro(const ScreenContext& context, const MatchGame& match,
                                                       std::function<double()> secondsLeft);

}  // namespace Korrund
