#pragma once

#include "Engine/Component.h"
#include "base/Signal.h"

namespace Korrund {

// Describes the mouse and key controls, in the player's language, to the system that runs phone games on a PC.
class InputSettings : public Component {
public:
    void Started();

private:
    Subscription languageChange_;
};

}  // namespace Korrund
