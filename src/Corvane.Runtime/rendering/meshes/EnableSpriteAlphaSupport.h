#pragma once

#include "Engine/Component.h"

namespace Corvane {

// For shaders that read a sprite's alpha from "_AlphaTex" where "_EnableExternalAlpha" says so. Our pictures carry
// their alpha themselves, so that is the sprite's own texture. It gives the SpriteRenderer on its object a material,
// and with that a draw call, of its own.
class EnableSpriteAlphaSupport : public Component {
public:
    void EnableAlphaSupport();
    void Started() { EnableAlphaSupport(); }
};

}  // namespace Corvane
