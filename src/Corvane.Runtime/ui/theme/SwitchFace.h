#pragma once

#include "Corvane.Runtime/ui/theme/ToggleFace.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Routine.h"

namespace Corvane {

// The look of a switch: its knob glides from one end to the other and begins to glow.
class SwitchFace : public ToggleFace {
public:
    Ref<Panel> ground, knob;
    PARTS(ground, knob)

    void Created();
    void Enabled();
    void SidesChanged() { Show(on_); }
    MESSAGES(SidesChanged)

private:
    void Show(float on);

    float on_ = 0;
    Subscription following_;
    RoutineHandle gliding_;
};

}  // namespace Corvane
