#pragma once

#include <functional>
#include <memory>

#include "Corvane.Runtime/ui/PresenterBase.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"

namespace Korrund {

class MatchGame;

// Creates the right intro for the match. It is loaded with the match and closes by itself. `secondsLeft` returns the
// rest of the countdown; it is called when the intro opens.
std::shared_ptr<PresenterBase> MakeMatchIntro(const ScreenContext& context, const MatchGame& match,
                                              std::function<double()> secondsLeft);

}  // namespace Korrund
