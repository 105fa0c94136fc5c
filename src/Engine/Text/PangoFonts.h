#pragma once

// Only for the sources of this folder: no other header depends on Pango.
#include <pango/pango.h>

#include "Engine/Text/Fonts.h"

namespace Corvane {

struct RunFont {
    int face;    // index for the glyph atlas; -1: no typeface was found
    float size;  // px
};

class PangoFonts {
public:
    static PangoContext* Context();
    static const PangoFontDescription* Describe(TextFace face);  // 64 px high
    static RunFont Find(PangoFont* font);
};

}  // namespace Corvane
