/*
 * Registers UserInputText as a scene element, set up like Label.
 */
#include "Corvane.Runtime/ui/widgets/UserInputText.h"

#include "Engine/SceneFile/Element.h"

namespace Corvane {

ELEMENT(UserInputText).Like("Label");

}  // namespace Corvane
