/*
 * Passes a click on as a visual event, but only while the toggle on the same object takes input.
 */
#include "Corvane.Runtime/ui/theme/ToggleFace.h"

#include "Corvane.Runtime/foundation/VisualEvent.h"

namespace Corvane {

void ToggleFace::OnPointerClick(PointerEvent&) {
    const auto* toggle = Object().Get<Toggle>();
    if (toggle && toggle->TakesInput()) VisualEvent(Object(), "Toggle.onClick").Execute();
}

}  // namespace Corvane
