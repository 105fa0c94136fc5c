/*
 * Blends a switch between its off and on looks by one number, on_, from 0 to 1. A change of value
 * glides there through Show, while enabling jumps to the toggle's state. Show also runs again when
 * the reading side changes, since the knob's direction depends on it.
 */
#include "Corvane.Runtime/ui/theme/SwitchFace.h"

#include "Engine/Animation/Glide.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Text/Fonts.h"

namespace Corvane {

void SwitchFace::Created() {
    auto* toggle = Object().Get<Toggle>();
    if (!toggle) return;
    following_ = toggle->onValueChanged.Connect([this](bool on) {
        if (!IsActive()) return;
        // Starting from the part shown now, a switch that is tapped again in mid-glide turns round
        // without a jump.
        const float from = on_, to = on ? 1 : 0;
        gliding_.Stop();
        gliding_ =
            StartRoutine(Glide([this, from, to](float part) { Show(from + (to - from) * part); }, 0.2f, Ease::Out));
    });
}

void SwitchFace::Enabled() {
    const auto* toggle = Object().Get<Toggle>();
    Show(toggle && toggle->IsOn() ? 1 : 0);
}

void SwitchFace::Show(float on) {
    on_ = on;
    ground->SetPlate(Theme::Between(Theme::FindPlate("toggle"), Theme::FindPlate("toggle.on"), on));
    knob->SetPlate(Theme::Between(Theme::FindPlate("knob"), Theme::FindPlate("knob.on"), on));
    const Rect area = ground->Area();
    // A ground of 100 by 40 leaves the knob a way of 60.
    const float way = area.width - area.height;  // the knob's distance from both ends is the same
    knob->Object().Place().SetShift({Fonts::RightToLeft() ? -way * on : way * on, 0, 0});
}

ELEMENT(SwitchFace);

}  // namespace Corvane
