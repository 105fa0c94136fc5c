/*
 * Turns marked-up text into textured quads, inline pictures and link areas, which a TextPicture
 * keeps so that drawing it needs no further layout. Pango breaks and shapes the text inside
 * TextLayout; PictureMaker then walks the finished lines, gathers letters and bars in one list,
 * and at the end emits that list in passes, outlines before fills. Measuring and finding carets
 * build a TextLayout of their own and make no quads. Pango counts y downwards and in its own
 * units, so each position is scaled and flipped on its way out.
 */
#include "Engine/Text/Typesetter.h"

#include <algorithm>
#include <utility>

#include "Engine/Drawing/Painting.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Text/GlyphAtlas.h"
#include "Engine/Text/InlinePicture.h"
#include "Engine/Text/PangoFonts.h"
#include "Engine/Text/TextLayout.h"
#include "base/Blend.h"

namespace Corvane {
namespace {

constexpr float softEdge = 4;          // px of the field over which the edge of a small text is softened
constexpr float highestAccent = 0.6f;  // offset of an accent that is still drawn, times the size: they can be piled up
constexpr float capitals = 0.72f;      // height of capitals, as a factor of the size
constexpr float lineBelow = 0.18f, lineThickness = 0.1f;  // of an underline, times the size

struct Colors {
    Color top, bottom;
};

// Goes through all parts, so where several cover the byte the last one wins, and a byte outside of
// them keeps the gradient of the style. A part replaces both colors and so gives a flat one. The
// ground is guessed from the top color: white sums to 3 and takes onDark, black sums to 0 and
// takes onLight. A style name that isn't found changes nothing.
Colors ColorsAt(std::size_t byte, const RichText& text, const TextStyle& style) {
    Colors colors{style.top, style.bottom};
    for (const RichText::Part& part : text.parts) {
        if (byte < part.begin || byte >= part.end) continue;
        if (part.kind == RichText::Kind::Color) colors = {part.color, part.color};
        if (part.kind != RichText::Kind::Style) continue;
        if (const InlineStyle* named = InlineStyle::Find(part.name)) {
            const bool light = style.top.r + style.top.g + style.top.b > 1.5f;  // light letters stand on a dark ground
            colors.top = colors.bottom = Color::FromHex(light ? named->onDark : named->onLight);
        }
    }
    return colors;
}

// A letter or a part of an underline, before outline and fill are drawn.
struct PlacedGlyph {
    AtlasGlyph glyph;
    Vec2 origin;  // on the baseline
    float scale;  // from px of the field to units
    Colors colors;
};

// One line of the layout, in units.
struct PlacedLine {
    // Owned by the layout: not to be freed here, nor used after the layout is gone.
    PangoLayoutLine* line;
    Vec2 origin;  // a position of the layout is at origin.x + x, origin.y - y
    float left, baseline;
    Rect area;
};

// Makes one TextPicture. It only refers to its arguments, so it must not outlive the call that
// passes them.
class PictureMaker {
public:
    PictureMaker(const RichText& text, const TextStyle& style, const TextBox& box, TextPicture& picture)
        : text_(text), style_(style), box_(box), picture_(picture), layout_(text, style) {
        layout_.Fit(box);
        // The size after shrinking, on which the accent limit, bars and gradient depend: a style
        // of size 40 shrunk to 0.5 gives 20, and accents up to 12 units away are drawn.
        size_ = style.size * layout_.Shrunk();
    }

    // Overwrites all that an earlier text left in the picture. The old quads are the exception
    // here: Emit() clears them, so that their memory can be reused.
    void Run() {
        picture_.scale = layout_.Shrunk();
        picture_.isCut = pango_layout_is_ellipsized(layout_.Get());
        picture_.unknownGlyphs = pango_layout_get_unknown_glyphs_count(layout_.Get());
        picture_.complete = true;
        picture_.pictures.clear();
        picture_.links.clear();
        // One entry for each link part, in the order of the parts, made before any line is placed.
        // PlaceParts finds the entry again by counting links in the same order.
        for (const RichText::Part& part : text_.parts)
            if (part.kind == RichText::Kind::Link) picture_.links.push_back({part.name, {}});

        // The bounds still hold those of the previous text, so the first line replaces them and
        // only later lines are joined to them.
        bool first = true;
        PangoLayoutIter* iter = pango_layout_get_iter(layout_.Get());
        do {
            const PlacedLine line = LineAt(iter);
            picture_.bounds = first ? line.area : Union(picture_.bounds, line.area);
            first = false;
            PlaceGlyphs(line);
            PlaceParts(line);
        } while (pango_layout_iter_next_line(iter));
        pango_layout_iter_free(iter);
        Emit();
        placed_.clear();  // cleared at once, because the glyphs keep pages of the atlas alive
    }

private:
    float Units(int pango) const { return static_cast<float>(pango) * layout_.Scale(); }

    PlacedLine LineAt(PangoLayoutIter* iter) const {
        // The logical extents and not those of the ink, so a line keeps its full height whichever
        // letters it has. With origin.y at 100, a line that starts 20 below and is 30 high gets
        // its lower edge at 100 - 20 - 30 = 50.
        PangoRectangle room;
        pango_layout_iter_get_line_extents(iter, nullptr, &room);
        const Vec2 origin = layout_.LineOrigin(iter, box_);
        const float left = origin.x + Units(room.x), height = Units(room.height);
        return {pango_layout_iter_get_line_readonly(iter),
                origin,
                left,
                origin.y - Units(pango_layout_iter_get_baseline(iter)),
                {left, origin.y - Units(room.y) - height, Units(room.width), height}};
    }

    // Runs and their glyphs come in visual order, so x only has to move on from the line's left
    // end, also in text that is read from right to left.
    void PlaceGlyphs(const PlacedLine& line) {
        float x = line.left;
        for (GSList* runs = line.line->runs; runs; runs = runs->next) {
            const auto& run = *static_cast<PangoLayoutRun*>(runs->data);
            const RunFont font = PangoFonts::Find(run.item->analysis.font);
            // Glyph fields are drawn at FieldSize and not at the size of the font. For a font of
            // half that size, one px of the field covers half a px of the layout, which Scale()
            // then turns into units.
            const float scale = layout_.Scale() * PANGO_SCALE * font.size / GlyphAtlas::FieldSize;
            for (int i = 0; i < run.glyphs->num_glyphs; i++) {
                const PangoGlyphInfo& info = run.glyphs->glyphs[i];
                // log_clusters counts bytes from the start of the run's item, while the parts
                // count from the start of the text. All glyphs of a cluster get the byte where it
                // begins, so a ligature has one color.
                const auto byte = static_cast<std::size_t>(run.item->offset + run.glyphs->log_clusters[i]);
                // The two offsets have opposite signs: that of the glyph points down, that of the
                // run points up.
                const Vec2 origin{x + Units(info.geometry.x_offset),
                                  line.baseline - Units(info.geometry.y_offset - run.y_offset)};
                // Only the glyph's own offset counts here, not the shift of its run, so raised
                // text isn't dropped. A glyph that is left out still moves x on.
                if (std::abs(Units(info.geometry.y_offset)) <= size_ * highestAccent)
                    PlaceGlyph(info, font.face, byte, origin, scale);
                x += Units(info.geometry.width);
            }
        }
    }

    void PlaceGlyph(const PangoGlyphInfo& info, int face, std::size_t byte, Vec2 origin, float scale) {
        // Tested before the face, because an empty glyph must not become a box when its font has
        // no face. It is either the room kept for an inline picture, known by its byte, or nothing
        // to draw.
        if (info.glyph == PANGO_GLYPH_EMPTY) {
            for (const RichText::Part& part : text_.parts)
                if (part.kind == RichText::Kind::Picture && part.begin == byte) {
                    const InlinePicture shown = InlinePicture::Find(part.picture);
                    // The layout has reserved the width, and the height follows from it: 30 units
                    // at an aspect of 1.5 give 20.
                    const float width = Units(info.geometry.width), height = width / shown.aspect;
                    const float below = TextLayout::PictureBelow(height);
                    picture_.pictures.push_back(
                        {Pictures::Find(shown.name), {origin.x, origin.y - below, width, height}});
                }
            return;
        }
        // Stands in for a letter that can't be drawn: a half transparent bar as high as capitals.
        // A tenth of the width stays free on both sides, so 10 units give a bar from 1 to 9 and
        // neighbours remain apart.
        if (info.glyph & PANGO_GLYPH_UNKNOWN_FLAG || face < 0) {
            const float width = Units(info.geometry.width);
            PlaceBar({origin.x + width * 0.1f, origin.y, width * 0.8f, size_ * capitals}, style_.top.WithAlpha(0.5f));
            return;
        }
        const AtlasGlyph* glyph = GlyphAtlas::Find(face, info.glyph);
        // A glyph that is missing or not drawn yet doesn't stop the layout. The rest is placed,
        // and the flag tells the caller to lay the text out again.
        if (!glyph || !glyph->drawn) picture_.complete = false;
        if (!glyph) return;
        // Glyphs with a picture of their own bypass the list of placed glyphs, so they get no
        // outline, drop or text color.
        if (glyph->picture) {
            const Rect& at = glyph->place;
            picture_.pictures.push_back(
                {glyph->picture,
                 {origin.x + at.x * scale, origin.y + at.y * scale, at.width * scale, at.height * scale}});
        } else if (glyph->page) {
            placed_.push_back({*glyph, origin, scale, ColorsAt(byte, text_, style_)});
        }
    }

    // Goes into the same list as the letters, so a bar gets their outline and drop as well. The
    // scale is 1 because the area is in units already.
    void PlaceBar(const Rect& area, Color color) {
        AtlasGlyph solid = GlyphAtlas::Solid();
        solid.place = {0, 0, area.width, area.height};
        placed_.push_back({solid, {area.x, area.y}, 1, {color, color}});
    }

    // Adds the areas of links, and underlines for parts whose style has one.
    void PlaceParts(const PlacedLine& line) {
        std::size_t link = 0;
        for (const RichText::Part& part : text_.parts) {
            const bool isLink = part.kind == RichText::Kind::Link;
            const InlineStyle* named = part.kind == RichText::Kind::Style ? InlineStyle::Find(part.name) : nullptr;
            if (!isLink && !(named && named->underline)) continue;
            int* ranges = nullptr;
            int count = 0;
            // Cuts the part to the bytes of this line: a part from 5 to 20 on a line from 12 to 30
            // leaves 12 to 20. If they don't meet, begin isn't below end, no ranges are asked for,
            // and g_free gets a null pointer, which it accepts.
            const int lineEnd = line.line->start_index + line.line->length;
            const int begin = std::max(static_cast<int>(part.begin), line.line->start_index);
            const int end = std::min(static_cast<int>(part.end), lineEnd);
            if (begin < end) pango_layout_line_get_x_ranges(line.line, begin, end, &ranges, &count);
            // A part can have several ranges on one line when text of both directions is mixed.
            // Pango counts their x from the layout's left edge, so the origin is added and not the
            // left end of the line. An underline at size 20 is 2 thick and reaches from 3.6 to 5.6
            // below the baseline.
            for (int i = 0; i < count; i++) {
                const float from = line.origin.x + Units(ranges[2 * i]), to = line.origin.x + Units(ranges[2 * i + 1]);
                if (isLink)
                    picture_.links[link].areas.push_back({from, line.area.y, to - from, line.area.height});
                else
                    PlaceBar(
                        {from, line.baseline - size_ * (lineBelow + lineThickness), to - from, size_ * lineThickness},
                        ColorsAt(part.begin, text_, style_).top);
            }
            g_free(ranges);
            // Counts links that don't touch this line too; otherwise later areas would go to the
            // wrong link.
            link += isLink;
        }
    }

    // Emits all outlines first, so that none covers the neighbouring letter.
    void Emit() {
        // The entries of the pages stay for now, so that their vectors keep their memory. Those
        // that get no quad are removed at the end, which also lets go of their textures.
        for (TextPicture::Glyphs& page : picture_.glyphs) page.quads.clear();
        const Color around = style_.outlineColor;
        // The drop is the outlined shape once more, moved down, so it comes before everything that
        // should cover it.
        if (style_.drop > 0)
            for (const PlacedGlyph& glyph : placed_) Emit(glyph, {around, around}, style_.outline, style_.drop);
        if (style_.outline > 0)
            for (const PlacedGlyph& glyph : placed_) Emit(glyph, {around, around}, style_.outline, 0);
        for (const PlacedGlyph& glyph : placed_) Emit(glyph, glyph.colors, 0, 0);
        std::erase_if(picture_.glyphs, [](const TextPicture::Glyphs& page) { return page.quads.empty(); });
    }

    void Emit(const PlacedGlyph& placed, Colors colors, float grow, float drop) {
        const AtlasGlyph& glyph = placed.glyph;
        const float scale = placed.scale;
        // Beyond what the field knows, the outline of a word that was shrunk to fit would be a box.
        grow = std::min(grow, (GlyphAtlas::Spread - 0.5f) * scale);
        // Crops the field's margin to the width of the outline, because every drawn pixel costs time.
        const float spare = std::max(0.f, GlyphAtlas::Spread - softEdge - grow / scale);
        // If Spread were 16, an outline of 3 units at scale 0.5 would take 6 px, and 16 - 4 - 6 =
        // 6 px could go on each side. The area and the texture part must lose the same margin, or
        // the letter would be stretched.
        const float crop = glyph.pixels.width > 2 * GlyphAtlas::Spread ? spare : 0;  // lines have no margin
        const Rect area{placed.origin.x + (glyph.place.x + crop) * scale,
                        placed.origin.y + (glyph.place.y + crop) * scale - drop, (glyph.place.width - 2 * crop) * scale,
                        (glyph.place.height - 2 * crop) * scale};
        const Rect uv{(glyph.pixels.x + crop) / GlyphAtlas::PageSize, (glyph.pixels.y + crop) / GlyphAtlas::PageSize,
                      (glyph.pixels.width - 2 * crop) / GlyphAtlas::PageSize,
                      (glyph.pixels.height - 2 * crop) / GlyphAtlas::PageSize};
        // Measured from the baseline and not from the quad, so letters of different height agree:
        // at size 50 capitals are 36 high, and 18 above the baseline is half way. Descenders are
        // clamped to the bottom color. The drop can be ignored, since outlines have two equal
        // colors.
        const auto colorAt = [&](float y) {
            return Blend(colors.bottom, colors.top, std::clamp((y - placed.origin.y) / (size_ * capitals), 0.f, 1.f));
        };
        PageOf(glyph).quads.push_back(
            {area, uv, colorAt(area.Top()), colorAt(area.y), grow, 2 * GlyphAtlas::Spread * scale});
    }

    // The reference points into a vector and holds only until the next page is added.
    TextPicture::Glyphs& PageOf(const AtlasGlyph& glyph) {
        for (TextPicture::Glyphs& page : picture_.glyphs)
            if (page.page == glyph.page) return page;
        return picture_.glyphs.emplace_back(TextPicture::Glyphs{glyph.page, {}});
    }

    const RichText& text_;
    const TextStyle& style_;
    const TextBox& box_;
    TextPicture& picture_;
    TextLayout layout_;
    float size_;
    // Shared by all makers: each one expects it empty and must clear it when done, so two must
    // never run at once.
    static inline std::vector<PlacedGlyph> placed_;  // static to reuse its memory
};

// Where a letter begins and ends in the order of reading, from the line's left end.
struct LetterEdges {
    int begin = 0, end = 0;
    bool toLeft = false;
};

// The edges of all letters, by their byte in the line.
void FindEdges(const PangoLayoutLine& line, const char* letters, std::vector<LetterEdges>& edges) {
    // One entry for each byte, though only the first byte of a letter is filled in. The caller
    // steps by whole letters and never reads the others.
    edges.assign(static_cast<std::size_t>(line.length), {});
    std::vector<int> widths;
    int left = 0;
    for (GSList* runs = line.runs; runs; runs = runs->next) {
        auto& run = *static_cast<PangoLayoutRun*>(runs->data);
        widths.resize(static_cast<std::size_t>(run.item->num_chars));
        // Gives widths by letter and not by glyph, in reading order. The width of a ligature is
        // shared out evenly, so a caret can stand inside it: 12 units for two letters are 6 each.
        pango_glyph_item_get_logical_widths(&run, letters, widths.data());
        const int right = left + pango_glyph_string_get_width(run.glyphs);
        // Odd embedding levels run from right to left. Such a run from 100 to 130 with widths 10
        // and 20 starts at its right end: the first letter goes from 130 to 120, the second from
        // 120 to 100.
        const bool toLeft = run.item->analysis.level % 2;
        int at = toLeft ? right : left;
        const char* letter = letters + run.item->offset;
        for (const int width : widths) {
            const int begin = std::exchange(at, toLeft ? at - width : at + width);
            edges[static_cast<std::size_t>(letter - letters - line.start_index)] = {begin, at, toLeft};
            letter = g_utf8_next_char(letter);
        }
        left = right;
    }
}

}  // namespace

void Typesetter::LayOut(const RichText& text, const TextStyle& style, const TextBox& box, TextPicture& picture) {
    PictureMaker(text, style, box, picture).Run();
}

// Never fits the text into a box, so the result knows nothing of shrinking or cutting. Without a
// width, no wrapping is asked for.
Vec2 Typesetter::Measure(const RichText& text, const TextStyle& style, float width) {
    TextLayout layout(text, style);
    if (width > 0) layout.Wrap(width);
    return layout.Size();
}

// Fits the text as LayOut does, so that the carets match the drawn letters. `at` and `place` must
// advance together: Pango has one attribute for each character, and one more for the end of the
// text.
std::vector<Typesetter::Caret> Typesetter::Carets(const RichText& text, const TextStyle& style, const TextBox& box) {
    TextLayout layout(text, style);
    layout.Fit(box);
    int count = 0;
    const PangoLogAttr* place = pango_layout_get_log_attrs_readonly(layout.Get(), &count);
    const char* const letters = pango_layout_get_text(layout.Get());
    const char* at = letters;
    std::vector<Caret> carets;
    std::vector<LetterEdges> edges;
    PangoLayoutIter* iter = pango_layout_get_iter(layout.Get());
    for (bool isLast = false; !isLast;) {
        const PangoLayoutLine& line = *pango_layout_iter_get_line_readonly(iter);
        PangoRectangle room, caret;
        pango_layout_iter_get_line_extents(iter, nullptr, &room);
        // Only y and height are used from this, so all carets of a line are equally high.
        pango_layout_get_cursor_pos(layout.Get(), line.start_index, &caret, nullptr);
        const Vec2 origin = layout.LineOrigin(iter, box);
        // The extents and the origin are read before this step, because it moves the iterator to
        // the next line, whose start is needed below.
        isLast = !pango_layout_iter_next_line(iter);
        const char* const end = letters + line.start_index + line.length;
        const char* const next = isLast ? end : letters + pango_layout_iter_get_line_readonly(iter)->start_index;

        const bool toLeft = line.resolved_dir == PANGO_DIRECTION_RTL;
        FindEdges(line, letters, edges);
        // Acts as a letter in front of the line that ends where reading starts: at 0, or at the
        // right edge if the line is read to the left.
        LetterEdges before{0, toLeft ? room.width : 0, toLeft};
        // The place behind the last letter belongs to the next line, unless the paragraph ends here.
        for (; at < next || (isLast && at == end); at = g_utf8_next_char(at), place++) {
            const LetterEdges after = at < end ? edges[static_cast<std::size_t>(at - letters - line.start_index)]
                                               : LetterEdges{toLeft ? 0 : room.width, 0, toLeft};
            // Where the direction changes, the place has two edges, and the letter that runs in
            // the line's direction decides. Between Latin and Hebrew in a line read to the right,
            // the caret stands at the right edge of the Latin letter before it, or at the left
            // edge of the one after it.
            const int x = room.x + (before.toLeft == toLeft ? before.end : after.begin);
            before = after;
            // Comes after `before` is updated, because characters that allow no caret in front of
            // them still move the edge.
            if (!place->is_cursor_position) continue;
            const float height = static_cast<float>(caret.height) * layout.Scale();
            carets.push_back({static_cast<std::size_t>(at - letters),
                              {origin.x + static_cast<float>(x) * layout.Scale(),
                               origin.y - static_cast<float>(caret.y) * layout.Scale() - height, 0, height}});
        }
    }
    pango_layout_iter_free(iter);
    return carets;
}

void TextPicture::Draw(Painter& painter, float alpha) const {
    for (const Glyphs& page : glyphs) painter.Text(page.page, page.quads);
    for (const Inline& picture : pictures) painter.Sliced(*picture.sprite, picture.area, {1, 1, 1, alpha});
}

// Clips by cutting the quads themselves. Of a glyph 10 wide that shows only its right half, the
// quad keeps 5, and its texture part starts half way and has half the width.
void TextPicture::DrawWithin(Painter& painter, const Rect& area, Vec2 move) const {
    // The part of the texture that belongs to the visible part of a glyph.
    const auto crop = [](const Rect& uv, const Rect& whole, const Rect& seen) {
        // Both callers skip parts without a visible area first, so neither divisor is 0.
        const Vec2 scale{uv.width / whole.width, uv.height / whole.height};
        return Rect{uv.x + (seen.x - whole.x) * scale.x, uv.y + (seen.y - whole.y) * scale.y, seen.width * scale.x,
                    seen.height * scale.y};
    };
    for (const Glyphs& page : glyphs) {
        std::vector<GlyphQuad> quads;
        for (GlyphQuad quad : page.quads) {
            const Rect whole = quad.area.Moved(move);
            quad.area = whole.IntersectWith(area);
            if (quad.area.width <= 0 || quad.area.height <= 0) continue;
            quad.uv = crop(quad.uv, whole, quad.area);
            quads.push_back(quad);
        }
        painter.Text(page.page, quads);
    }
    for (const Inline& picture : pictures) {
        const Rect whole = picture.area.Moved(move), seen = whole.IntersectWith(area);
        if (seen.width > 0 && seen.height > 0)
            painter.Picture(picture.sprite->texture, seen, crop(picture.sprite->uv, whole, seen));
    }
}

}  // namespace Corvane
