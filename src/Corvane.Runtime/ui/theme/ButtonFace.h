#pragma once

#include "Engine/Drawing/Image.h"
#include "Engine/Input/Selectable.h"
#include "Engine/Routine.h"
#include "Engine/Text/Label.h"

namespace Corvane {

// The look of the theme's buttons: pressed under the finger, and grey while disabled.
class ButtonFace : public Component {
public:
    Ref<Panel> plate;
    Maybe<Label> label;
    PARTS(plate, label)

    void SetLit(bool lit);    // a glow around the one button that matters now
    void SetGrey(bool grey);  // grey although it can be tapped: the tap explains what is missing
    void SetDown(bool down);

    void Created();
    void Enabled();

private:
    void Follow(Selectable::State state);
    void Show();

    Plate face_;
    TextStyle style_;
    bool lit_ = false, grey_ = false, off_ = false, goesDown_ = false;
    float down_ = 0;  // how far it is pressed, 0 to 1; a little beyond while it springs back
    Subscription following_;
    RoutineHandle moving_;
};

}  // namespace Corvane
