#pragma once

namespace Corvane {
class Drawable;
}

namespace Korrund {

// Draws a picture without its colours, as what the player doesn't own is shown. Scenes say grey="true", and state
// behaviours name the shader "GreyScale".
void SetGreyScale(Corvane::Drawable& picture, bool grey);

}  // namespace Korrund
