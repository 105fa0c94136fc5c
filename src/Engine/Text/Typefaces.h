#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Corvane {

struct GlyphBitmap {
    int width = 0, height = 0;
    int left = 0, top = 0;  // of its upper left corner, from the origin of the glyph, y up
    float size = 0;         // font size that it was drawn in, in px
    bool inColor = false;
    std::vector<std::uint8_t> pixels;  // row by row from the top: coverage, or premultiplied RGBA
};

// The font files in use, by index.
class Typefaces {
public:
    static int Open(const std::string& file, int index);
    // Letters are drawn at `size`, emoji at the only size that their file has. Letters get an empty `margin` on all
    // sides.
    static GlyphBitmap Draw(int face, std::uint32_t glyph, int size, int margin);
    static void Reset();
};

}  // namespace Corvane
