#pragma once

#include "Engine/Input/Selectable.h"

namespace Corvane {

// Base of the looks of toggles. Raises the visual event "Toggle.onClick" when a finger presses one.
class ToggleFace : public Component {
public:
    void OnPointerClick(PointerEvent& event);
};

}  // namespace Corvane
