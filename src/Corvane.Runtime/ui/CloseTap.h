#pragma once

#include "Engine/Component.h"
#include "Engine/Input/PointerTarget.h"

namespace Corvane {

// On a view's object: a tap beside its content closes it, as the back key does. Switch it off with SetEnabled.
class CloseTap : public Component, public PointerTarget {
public:
    void OnPointerDown(PointerEvent& event);
};

}  // namespace Corvane
