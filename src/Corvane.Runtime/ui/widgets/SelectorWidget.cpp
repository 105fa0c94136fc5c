/*
 * Switches an object's children by name, and declares which fields of the selector components a
 * scene file can set.
 */
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"

#include "Engine/SceneFile/Element.h"

namespace Corvane {

void StateSelector::SetState(std::string state) {
    for (std::size_t i = 0; i < Object().ChildCount(); i++) {
        SceneObject& child = Object().Child(i);
        // Visits every child: several with the same name are shown together, and an unknown name
        // hides them all.
        child.SetActive(child.Name() == state);
    }
}

ELEMENT(SelectorWidget)
    .Value("allowCyclingThrough", &SelectorWidget::allowCyclingThrough)
    .Value("LocTable", &SelectorWidget::LocTable);
ELEMENT(SelectorTextWidget).Value("allowCyclingThrough", &SelectorTextWidget::allowCyclingThrough);
ELEMENT(ColorSelectorWidget).Value("allowCyclingThrough", &ColorSelectorWidget::allowCyclingThrough);
ELEMENT(StateSelector);

}  // namespace Corvane
