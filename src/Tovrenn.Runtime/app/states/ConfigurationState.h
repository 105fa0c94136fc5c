#pragma once

#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/PluginState.h"
#include "base/Owned.h"

namespace Korrund {

// Runs the game initialisation until it succeeds, then starts the native library, which reports the intro.
class ConfigurationState : public PluginState {
public:
    ConfigurationState() : PluginState("configuration") {}
    void Begin() override;
    void Update(float seconds) override;

private:
    void Configure();

    Owned<GameInitialization> gameInit_;
    double nextTry_ = 0;  // real time
};

}  // namespace Korrund
