#pragma once

#include "Corvane.Runtime/ui/theme/ToggleFace.h"
#include "Engine/Routine.h"
#include "Engine/Text/Label.h"

namespace Corvane {

// The plate behind the chosen one of several toggles: it slides from one to the next. It hangs anywhere above them. In
// the scene, the mark is placed as it should stand in each toggle, and inactive.
class ChoiceMark : public Component {
public:
    Ref<SceneObject> mark;
    PARTS(mark)

    void GoTo(SceneObject& chosen);

private:
    RoutineHandle sliding_;
};

// The look of one of several toggles, such as tabs: when it is chosen, its text changes, its own plate is hidden, and
// the mark comes.
class ChoiceFace : public ToggleFace {
public:
    Maybe<Label> label;
    Maybe<SceneObject> plate;  // visible while another toggle is chosen
    PARTS(label, plate)
    std::string chosenStyle;  // text style while it is chosen
    float chosenLift = 0;     // how far the text moves up while it is chosen

    void Created();
    void Enabled();

private:
    void Show(bool chosen);

    TextStyle style_;
    Subscription following_;
};

}  // namespace Corvane
