#pragma once

#include "Corvane.Runtime/foundation/ILocalizer.h"
#include "Corvane.Runtime/ui/RequestViewOperation.h"
#include "Tovrenn.Runtime/account/IntroLoadingPresenter.h"
#include "Tovrenn.Runtime/core/PluginState.h"

namespace Korrund {

// The first screen. Texts and services load behind it; then all other content begins to download.
class IntroState : public PluginState {
public:
    IntroState() : PluginState("intro") {}
    void Begin() override;
    void Update(float seconds) override;
    void End() override;

private:
    void ShowLoading();
    void GiveUpLoading();

    // Held for the whole run, so that the loading screen stays open when one presenter replaces another.
    Owned<RequestViewOperation> loadingScreen_;
    Owned<IntroLoadingPresenter> presenter_;
    std::string trouble_;  // says that the loading screen doesn't come; empty before the first failure
    Owned<LocalizerOperation> startTexts_;
    double nextTry_ = 0, nextAlert_ = 0;  // real time
};

}  // namespace Korrund
