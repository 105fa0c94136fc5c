#include "Corvane.Runtime/ui/widgets/TextStylePreset.h"

#include "Engine/Text/Label.h"

namespace Corvane {
namespace {

// Letters are drawn with one colour at the top and one at the foot.
Color Mixed(Color font, Color left, Color right) {
    return {font.r * (left.r + right.r) / 2, font.g * (left.g + right.g) / 2, font.b * (left.b + right.b) / 2,
            font.a * (left.a + right.a) / 2};
}

}  // namespace

void TextStylePreset::ApplyTo(Label& label) const {
    TextStyle style = label.Style();
    style.face = fontAsset;
    style.size = static_cast<float>(fontSize);
    style.spacing = characterSpacing;
    style.top = enableGradient ? Mixed(fontColor, gradientTopLeft, gradientTopRight) : fontColor;
    style.bottom = enableGradient ? Mixed(fontColor, gradientBottomLeft, gradientBottomRight) : fontColor;
    label.SetStyle(style);
    label.SetMaterial(material);
}

}  // namespace Corvane
