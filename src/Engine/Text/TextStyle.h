#pragma once

#include "Engine/Text/Fonts.h"
#include "base/Geometry.h"

namespace Corvane {

// How a text looks. Lengths are in units of the interface.
struct TextStyle {
    TextFace face = TextFace::Body;
    float size = 34;
    float lineHeight = 1.35f;  // times the size
    float spacing = 0;         // more room between letters
    Color top, bottom;         // of each line; equal for a plain colour
    float outline = 0;         // width of the outline
    float drop = 0;            // offset of the drop shadow below the outline or the glyphs
    Color outlineColor;

    // The theme's styles: "d1" to "d6" and "t1" to "t3" by size, "d5.inked" on pictures, "button.primary" for texts on
    // that plate. The table in TextStyles.cpp lists them.
    static const TextStyle& Find(std::string_view name);
};

// Start is where reading begins: on the right in Arabic and Hebrew. It goes by the game's language, Natural by that of
// each paragraph.
ENUM(TextAlign, Start, Center, End, Natural)
ENUM(TextPlace, Top, Middle, Bottom)
// What a text does that is too large: it leaves its box; or it ends with "…"; or it shrinks down to 75 %, then wraps,
// then ends with "…". Without `wrap` it shrinks down to 50 % before that.
ENUM(TextFit, Free, Cut, Shrink)

struct TextBox {
    Rect area{};
    TextAlign align = TextAlign::Start;
    TextPlace place = TextPlace::Middle;
    bool wrap = true;
    TextFit fit = TextFit::Shrink;
};

}  // namespace Corvane
