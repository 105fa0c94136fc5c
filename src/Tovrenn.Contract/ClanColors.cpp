#include "Tovrenn.Contract/ClanColors.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace Korrund {
namespace {

using Corvane::Color;
using Palette = std::array<Color, ClanLogoConfiguration::PaletteSize>;

Color FromHue(float hue, float saturation, float value) {
    const auto part = [&](float shift) {
        const float at = std::fmod(shift + hue * 6, 6.0f);
        return value * (1 - saturation * std::clamp(std::min(at, 4 - at), 0.0f, 1.0f));
    };
    return {part(5), part(3), part(1), 1};
}

// Nine hues, each in a dark and a light shade, and two greys.
Palette MakePalette() {
    Palette colors;
    for (int k = 0; k < 9; k++) {
        const float hue = (static_cast<float>(k) + 0.01f) / 9;
        // Blue and violet look darker than the other hues, so they are lightened.
        const float lift = 0.2f * std::sin(std::numbers::pi_v<float> * std::clamp((k - 4) / 4.0f, 0.0f, 1.0f));
        const auto at = static_cast<std::size_t>(2 * k);
        colors[at] = FromHue(hue, 0.85f - lift / 2, 0.5f + lift);
        colors[at + 1] = FromHue(hue, 0.75f, 0.75f + lift);
    }
    colors[18] = {0.3f, 0.3f, 0.3f, 1};
    colors[19] = {0.6f, 0.6f, 0.6f, 1};
    return colors;
}

// As the eye sees it, from 0 to 1.
double Brightness(const Color& color) {
    const auto light = [](double part) {
        return part <= 0.04045 ? part / 12.92 : std::pow((part + 0.055) / 1.055, 2.4);
    };
    return 0.2126 * light(color.r) + 0.7152 * light(color.g) + 0.0722 * light(color.b);
}

}  // namespace

Color ClanColor(int index) {
    static const Palette colors = MakePalette();
    return colors[index < 0 || index >= ClanLogoConfiguration::PaletteSize ? 0 : static_cast<std::size_t>(index)];
}

double Contrast(const ClanLogoConfiguration& badge) {
    const double symbol = Brightness(ClanColor(badge.symbolColor)), ground = Brightness(ClanColor(badge.innerColor));
    return (std::max(symbol, ground) + 0.05) / (std::min(symbol, ground) + 0.05);
}

}  // namespace Korrund
