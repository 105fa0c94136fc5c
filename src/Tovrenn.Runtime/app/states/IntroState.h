#pragma once

#include "Corvane.Runtime/ui/RequestViewOperation.h"
#include "Tovrenn.Runtime/account/IntroLoadingPresenter.h"
#include "Tovrenn.Runtime/core/PluginState.h"

namespace Korrund {

// The first screen. Texts and services load behind it; then all other content begins to download.
class IntroState : public PluginState {
public:
    IntroState() : PluginState("intro") {}
    void Begin() override;
    void End() override;

private:
    // Held for the whole run, so that the loading screen stays open when one presenter replaces another.
    Owned<RequestViewOperation> loadingScreen_;
    Owned<IntroLoadingPresenter> presenter_;
};

}  // namespace Korrund
