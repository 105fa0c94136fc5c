#pragma once

#include "Corvane.Runtime/ui/RequestViewOperation.h"
#include "Tovrenn.Runtime/account/IntroLoadingPresenter.h"
#include "Tovrenn.Runtime/core/PluginState.h"

namespace Korrund {

// The first screen, behind which texts and services start. Then all other content begins to download.
class IntroState : public PluginState {
public:
    IntroState() : PluginState("intro") {}
    void Begin() override;
    void End() override;

private:
    // Held for the whole run, so that the screen doesn't go between two of its presenters.
    Corvane::Owned<Corvane::RequestViewOperation> loadingScreen_;
    Corvane::Owned<IntroLoadingPresenter> presenter_;
};

}  // namespace Korrund
