/*
 * Keeps a number within its limits and shows it. Both buttons go through SetValue to Refresh,
 * which limits the value, writes the text and disables the button that can go no further.
 */
#include "Corvane.Runtime/ui/widgets/InputSetter.h"

#include <algorithm>

#include "Engine/SceneFile/Element.h"
#include "base/Format.h"

namespace Corvane {

void InputSetter::Created() {
    if (btnMore) clicks_ += btnMore->onClick.Connect([this] { More(); });
    if (btnLess) clicks_ += btnLess->onClick.Connect([this] { Less(); });
}

void InputSetter::SetValue(int value) {
    value_ = value;
    Refresh();
}

void InputSetter::Refresh() {
    // With a step of 3 and a max of 10, More leads from 9 to 12 and ends at 10. Were max below
    // min, min would win.
    value_ = std::max(min, std::min(value_, max));
    if (text) text->SetText(Format());
    if (btnLess) btnLess->SetInteractable(min < value_);
    if (btnMore) btnMore->SetInteractable(value_ < max);
}

std::string InputSetter::Format() const {
    return Corvane::Format("{0:N0}", value_);
}

ELEMENT(InputSetter)
    .Value("increaseValue", &InputSetter::increaseValue)
    .Value("min", &InputSetter::min)
    .Value("max", &InputSetter::max)
    .Value("value", &InputSetter::SetValue);

}  // namespace Corvane
