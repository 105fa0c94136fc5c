/*
 * Tracks whether a front-end state is active and turns the first update after each entry into one
 * FirstUpdate call.
 */
#include "Tovrenn.Runtime/core/PluginState.h"

#include "Corvane.Runtime/ui/ViewManager.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/PluginManager.h"

namespace Korrund {

void PluginState::Begin() {
    isActive_ = true;
    hasUpdated_ = false;
}

void PluginState::Update(float) {
    // The flag is set before the call, so a FirstUpdate that throws isn't run again until Begin
    // clears it.
    if (!std::exchange(hasUpdated_, true)) FirstUpdate();
}

void PluginState::End() {
    isActive_ = false;
}

IViewManager& PluginState::Views() const {
    return *Context().gameInitialization->viewManager;
}

ScreenContext PluginState::Screens() const {
    return {Views(), Context().CurrentSession(), Context().gameInitialization->musicManager};
}

}  // namespace Korrund
