#pragma once

#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/PluginState.h"
#include "Tovrenn.Runtime/ui/LoadingCover.h"

namespace Korrund {

// Where new players start. There is no tutorial yet: they go on to the login.
class TutorialState : public PluginState {
public:
    TutorialState() : PluginState("tutorial") {}
    void Begin() override {
        PluginState::Begin();
        cover_.Show(Views(), 0.5f);
        PluginManager::GoToLogin();
    }
    void End() override {
        PluginState::End();
        cover_.Release();
    }

private:
    LoadingCover cover_;
};

}  // namespace Korrund
