#pragma once

#include "Engine/Component.h"

namespace Corvane {

// For shaders that read a sprite's alpha from "_AlphaTex" when "_EnableExternalAlpha" is set. Our pictures contain
// their alpha, so it is the sprite's own texture. The SpriteRenderer on its object gets a material, and with that a
// draw call, of its own.
class EnableSpriteAlphaSupport : public Component {
public:
    void EnableAlphaSupport();
    void Started() { EnableAlphaSupport(); }
};

}  // namespace Corvane
