#pragma once

#include "Tovrenn.Runtime/core/PluginState.h"
#include "Tovrenn.Runtime/ui/LoadingCover.h"

namespace Korrund {

// An empty stage for developers. It only closes the loading screen.
class TestState : public PluginState {
public:
    TestState() : PluginState("test") {}
    void Begin() override {
        LoadingCover cover;
        cover.Show(Views(), 0);
        cover.Close();
    }
};

}  // namespace Korrund
