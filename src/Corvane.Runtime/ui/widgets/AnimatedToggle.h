#pragma once

#include <string>

#include "Engine/Component.h"
#include "base/Signal.h"

namespace Corvane {

// The animator beside a toggle follows it: a parameter tells it of changes. When the toggle shows up, it stands at the
// end of its state "on" or "off" at once.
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
