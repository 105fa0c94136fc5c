#pragma once

#include "Engine/Component.h"
#include "base/Signal.h"

namespace Corvane {

// Tells others when the object that it sits on is switched off.
class OnDisableCallback : public Component {
public:
    Signal<> onDisable;

    void Disabled() { onDisable(); }
};

}  // namespace Corvane
