#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Drawing/Painter.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Text/Markup.h"
#include "Engine/Text/TextStyle.h"

namespace Corvane {

// A text in its place, ready to draw. Use the same one again for the next text: then nothing is allocated.
struct TextPicture {
    struct Glyphs {
        TexturePtr page;
        std::vector<GlyphQuad> quads;
    };
    struct Inline {
        SpritePtr sprite;
        Rect area{};
    };
    struct Link {
        std::string id;
        std::vector<Rect> areas;  // one for each line that it touches
    };

    std::vector<Glyphs> glyphs;
    std::vector<Inline> pictures;
    std::vector<Link> links;
    Rect bounds;            // of its lines
    float scale = 1;        // less when it had to shrink
    bool isCut = false;     // it ends with "…"
    int unknownGlyphs = 0;  // characters that no typeface has
    bool complete = true;   // false: some glyphs come in the next frames; lay it out again then

    void Draw(Painter& painter, float alpha = 1) const;  // the alpha is that of the pictures: letters have theirs
    // Moved, and only what lies in that area.
    void DrawWithin(Painter& painter, const Rect& area, Vec2 move) const;
};

// Text in, quads and boxes out. Main thread only.
class Typesetter {
public:
    static void LayOut(const RichText& text, const TextStyle& style, const TextBox& box, TextPicture& picture);
    // The room that a text wants; with a width above 0 it wraps there.
    static Vec2 Measure(const RichText& text, const TextStyle& style, float width = 0);

    // A place before the byte `index` of the text, as high as its line.
    struct Caret {
        std::size_t index;
        Rect place;
    };
    static std::vector<Caret> Carets(const RichText& text, const TextStyle& style, const TextBox& box);
};

}  // namespace Corvane
