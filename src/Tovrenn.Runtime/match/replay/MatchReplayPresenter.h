#pragma once

#include <memory>

#include "Corvane.Runtime/ui/PresenterBase.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"

namespace Korrund {

// The controls of a replay, above all other views: pause, four speeds and exit. Resets the time scale to 1 when it
// closes.
std::shared_ptr<PresenterBase> MakeMatchReplayPresenter(const ScreenContext& context);

void LeaveDamagedReplay();  // returns to the lobby and shows a message

}  // namespace Korrund
