#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "base/Geometry.h"

namespace Corvane {

class Texture;
struct Sprite;

// A stored glyph: a distance field that serves all sizes and outlines, or a picture (emoji), or a blank.
struct AtlasGlyph {
    std::shared_ptr<Texture> page;
    std::shared_ptr<const Sprite> picture;
    Rect pixels;        // on the page
    Rect place;         // around the origin of a glyph 64 high, y up, with the margin of the field
    bool drawn = true;  // false: its place on the page is still empty
};

// The glyphs in use. Workers make the distance fields of all but the first new glyphs of a frame, so that a page full
// of Japanese doesn't stop the game. A full page is followed by a new one; the oldest is forgotten, and goes when the
// last text that shows it does.
class GlyphAtlas {
public:
    static constexpr float FieldSize = 64;  // px; height of the type that glyphs are stored in
    static constexpr float Spread = 10;     // px around it that the field knows: no outline can be wider
    static constexpr int PageSize = 2048;   // px; holds some 1,200 Latin or 600 Chinese glyphs

    // Returns null when too many new glyphs were requested in this frame. Ask for such a glyph, and for one that isn't
    // drawn yet, again in the next frame.
    static const AtlasGlyph* Find(int face, std::uint32_t glyph);
    static AtlasGlyph Solid();  // a fully covered area, for underlines
    // While an object of this type lives, glyphs are made at once instead of by workers: for loading times.
    struct AtOnce {
        AtOnce();
        ~AtOnce();
    };
    static void Reset();
};

}  // namespace Corvane
