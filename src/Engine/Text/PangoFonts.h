#pragma once

// For the sources of this folder only: no other header shows what lays out our texts.
#include <pango/pango.h>

#include "Engine/Text/Fonts.h"

namespace Corvane {

struct RunFont {
    int face;    // for the glyph atlas; -1: there's no typeface at all
    float size;  // px
};

class PangoFonts {
public:
    static PangoContext* Context();
    static const PangoFontDescription* Describe(TextFace face);  // 64 px high
    static RunFont Find(PangoFont* font);
};

}  // namespace Corvane
