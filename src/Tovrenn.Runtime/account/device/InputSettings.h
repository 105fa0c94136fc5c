#pragma once

#include "Engine/Component.h"
#include "base/Signal.h"

namespace Korrund {

// Tells the system that plays phone games on a PC what mouse and keys do, in the player's language.
class InputSettings : public Corvane::Component {
public:
    void Started();

private:
    Corvane::Subscription languageChange_;
};

}  // namespace Korrund
