#pragma once

#include "Engine/Drawing/Material.h"

namespace Corvane {

// The screen as it was when this was made, at a quarter of its size.
class BlurredScreen {
public:
    BlurredScreen();

    const TexturePtr& Picture() const { return picture_; }  // null without a window
    // Blurs it further; `reach` is in pixels of the picture.
    void Blur(float reach, int passes);

private:
    void Pass(const Texture& from, const Texture& to, Vec2 offset);

    TexturePtr picture_, other_;
    Material material_{"Hidden/BlurAndFlares"};
};

}  // namespace Corvane
