#pragma once

#include "Engine/Drawing/Texture.h"

namespace Korrund {

// Scales pictures on the graphics device. It needs a window.
class GPUTextureScaler {
public:
    static TexturePtr Scaled(Texture& source, int width, int height);
    static void Scale(TexturePtr& texture, int width, int height) { texture = Scaled(*texture, width, height); }
};

}  // namespace Korrund
