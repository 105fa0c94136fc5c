#pragma once

#include "Corvane.Runtime/ui/theme/ToggleFace.h"
#include "Engine/Routine.h"
#include "Engine/Text/Label.h"

namespace Corvane {

// The plate behind the chosen one of several toggles: it slides from one to the next. Hangs anywhere above them; the
// mark itself is placed as it should stand in each toggle, and switched off until one is chosen.
class ChoiceMark : public Component {
public:
    Ref<SceneObject> mark;
    PARTS(mark)

    void GoTo(SceneObject& chosen);

private:
    RoutineHandle sliding_;
};

// How a toggle looks that is one of several, as tabs and segments are: its text changes, its own plate goes, and the
// mark comes.
class ChoiceFace : public ToggleFace {
public:
    Maybe<Label> label;
    Maybe<SceneObject> plate;  // seen while another one is chosen
    PARTS(label, plate)
    std::string chosenStyle;  // of the text
    float chosenLift = 0;     // how much higher it stands then

    void Created();
    void Enabled();

private:
    void Show(bool chosen);

    TextStyle style_;
    Subscription following_;
};

}  // namespace Corvane
