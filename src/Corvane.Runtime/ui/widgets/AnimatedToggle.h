#pragma once

#include <string>

#include "Engine/Component.h"
#include "base/Signal.h"

namespace Corvane {

// Connects a toggle with the animator beside it: a parameter gets each change. When the toggle is shown, the animator
// stands at the end of its state "on" or "off" at once.
class AnimatedToggle : public Component {
public:
    std::string parameterName;

    void SetBool(bool value);
    void SetState(bool value);

    void Enabled();
    void Disabled() { changes_.End(); }

private:
    Subscription changes_;
};

}  // namespace Corvane
