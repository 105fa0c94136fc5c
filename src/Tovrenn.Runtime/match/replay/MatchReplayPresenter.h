#pragma once

#include <memory>

#include "Corvane.Runtime/ui/PresenterBase.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"

namespace Korrund {

// The bar of a replay, above all else: pause, four speeds, the way out. It leaves the time scale at 1.
std::shared_ptr<Corvane::PresenterBase> MakeMatchReplayPresenter(const ScreenContext& context);

void LeaveDamagedReplay();  // to the lobby, with a message

}  // namespace Korrund
