#pragma once

#include "Engine/Component.h"
#include "base/Signal.h"

namespace Korrund {

// Frees content that isn't shown when the device runs low on memory, before the system ends the game.
class LowMemoryManager : public Component {
public:
    void Created();
    void AppPaused(bool paused) { isPaused_ = paused; }
    void Destroyed() { notice_.End(); }

private:
    void OnLowMemory() const;

    Subscription notice_;
    bool isPaused_ = false;
};

}  // namespace Korrund
