#pragma once

#include "Tovrenn.Runtime/core/PluginState.h"
#include "Tovrenn.Runtime/ui/LoadingCover.h"

namespace Korrund {

// The way into a recorded match: it clears the scene, waits for a file that is still being written, and hands over to
// the match's state. What can't be played leads to the lobby.
class ReplayState : public ReplayStateBase {
public:
    void Begin() override;
    void Update(float seconds) override;
    void End() override;

private:
    LoadingCover cover_;
    bool isLoaded_ = false;
};

}  // namespace Korrund
