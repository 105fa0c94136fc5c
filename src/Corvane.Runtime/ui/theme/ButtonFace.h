#pragma once

#include "Engine/Drawing/Image.h"
#include "Engine/Input/Selectable.h"
#include "Engine/Routine.h"
#include "Engine/Text/Label.h"

namespace Corvane {

// How a button of the theme looks: it goes down under the finger and is grey while it can't be used.
class ButtonFace : public Component {
public:
    Ref<Panel> plate;
    Maybe<Label> label;
    PARTS(plate, label)

    void SetLit(bool lit);    // lantern light around it: the one thing to do now
    void SetGrey(bool grey);  // although it can be tapped: the tap will tell what is missing
    void SetDown(bool down);

    void Created();
    void Enabled();

private:
    void Follow(Selectable::State state);
    void Show();

    Plate face_;
    TextStyle style_;
    bool lit_ = false, grey_ = false, off_ = false, goesDown_ = false;
    float down_ = 0;  // 0 to 1, a little beyond while it springs back
    Subscription following_;
    RoutineHandle moving_;
};

}  // namespace Corvane
