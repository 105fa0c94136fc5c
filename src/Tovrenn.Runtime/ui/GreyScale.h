#pragma once

#include "base/Namespaces.h"

namespace Corvane {
class Drawable;
}

namespace Korrund {

// Draws a picture in grey, which marks items that the player doesn't own. In scenes, use grey="true"; state behaviours
// name the shader "GreyScale".
void SetGreyScale(Drawable& picture, bool grey);

}  // namespace Korrund
