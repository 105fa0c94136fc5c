#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Drawing/Painter.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Text/Markup.h"
#include "Engine/Text/TextStyle.h"

namespace Corvane {

// A laid-out text, ready to draw. Reuse an object for the next text to avoid allocations.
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
    float scale = 1;        // below 1 when the text had to shrink
    bool isCut = false;     // it ends with "…"
    int unknownGlyphs = 0;  // characters that no typeface has
    bool complete = true;   // false: some glyphs are ready only in the next frames; lay the text out again then

    void Draw(Painter& painter, float alpha = 1) const;  // `alpha` applies to pictures; letters have their own
    // Draws it moved by `move` and clipped to `area`.
    void DrawWithin(Painter& painter, const Rect& area, Vec2 move) const;
};

// Turns text into quads and boxes. Main thread only.
class Typesetter {
public:
    static void LayOut(const RichText& text, const TextStyle& style, const TextBox& box, TextPicture& picture);
    // The size that a text needs; with a width above 0, the text is wrapped at that width.
    static Vec2 Measure(const RichText& text, const TextStyle& style, float width = 0);

    // The position of a caret before the byte `index`, as high as its line.
    struct Caret {
        std::size_t index;
        Rect place;
    };
    static std::vector<Caret> Carets(const RichText& text, const TextStyle& style, const TextBox& box);
};

}  // namespace Corvane
