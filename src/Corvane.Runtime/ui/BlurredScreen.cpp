#include "Corvane.Runtime/ui/BlurredScreen.h"

#include "Engine/Drawing/Drawing.h"

namespace Corvane {

BlurredScreen::BlurredScreen() {
    const TexturePtr screen = Drawing::Capture();
    if (!screen) return;
    const int width = std::max(screen->Width() / 4, 1), height = std::max(screen->Height() / 4, 1);
    picture_ = Drawing::BorrowTarget(width, height, "BlurBackground_BlurA");
    other_ = Drawing::BorrowTarget(width, height, "BlurBackground_BlurB");
    Pass(*screen, *picture_, {0.5f, 0.5f});  // samples half a pixel to each side, so that fine lines don't flicker
}

void BlurredScreen::Blur(float reach, int passes) {
    if (!picture_) return;
    for (int i = 0; i < passes; i++) {  // the shader takes three samples to each side
        Pass(*picture_, *other_, {reach / 3, 0});
        Pass(*other_, *picture_, {0, reach / 3});
    }
}

void BlurredScreen::Pass(const Texture& from, const Texture& to, Vec2 offset) {
    material_.Set("_Offsets", Vec4{offset.x / to.Size().x, offset.y / to.Size().y, 0, 0});
    Drawing::Copy(from, to, material_);
}

}  // namespace Corvane
