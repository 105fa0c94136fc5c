#pragma once

#include "Engine/Component.h"
#include "base/Signal.h"

namespace Corvane {

// Calls back when its object is switched off.
class OnDisableCallback : public Component {
public:
    Signal<> onDisable;

    void Disabled() { onDisable(); }
};

}  // namespace Corvane
