#pragma once

#include "Corvane.Runtime/ui/IView.h"
#include "Engine/Component.h"
#include "Engine/Input/PointerTarget.h"

namespace Corvane {

// On a view's object: a tap beside its content closes it, as the back key does. Switch it off with SetEnabled.
class CloseTap : public Component, public PointerTarget {
public:
    void Created();
    void OnPointerDown(PointerEvent& event);

private:
    Ref<IView> view_;
};

}  // namespace Corvane
