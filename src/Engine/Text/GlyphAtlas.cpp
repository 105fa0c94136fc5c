#include "Engine/Text/GlyphAtlas.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "Engine/Drawing/Sprite.h"
#include "Engine/Drawing/Texture.h"
#include "Engine/Engine.h"
#include "Engine/Text/DistanceField.h"
#include "Engine/Text/Typefaces.h"

namespace Corvane {
namespace {

constexpr int glyphsPerFrame = 16;                                // 5 ms
constexpr int margin = static_cast<int>(GlyphAtlas::Spread) * 2;  // at the size in which glyphs are drawn

constexpr int solidSide = 4;

// Fills a page row by row; a row is as high as its first glyph needs.
class AtlasPage {
public:
    AtlasPage() {
        texture->Write(0, 0, solidSide, solidSide, std::vector<std::uint8_t>(solidSide * solidSide, 255));
        rows_.push_back({0, solidSide + 1, solidSide + 1});
    }

    // The lower left corner for a glyph of that size; false when there's no room.
    bool Place(int width, int height, int& x, int& y) {
        Row* best = nullptr;
        for (Row& row : rows_)
            if (row.height >= height && row.height <= height + 12 && row.used + width <= GlyphAtlas::PageSize &&
                (!best || row.height < best->height))
                best = &row;
        if (!best) {
            const int bottom = rows_.back().bottom + rows_.back().height;
            if (bottom + height > GlyphAtlas::PageSize) return false;
            best = &rows_.emplace_back(Row{bottom, height + 1, 0});
        }
        x = best->used;
        y = best->bottom;
        best->used += width + 1;
        return true;
    }

    std::shared_ptr<Texture> texture =
        std::make_shared<Texture>(Texture::Kind::Field, GlyphAtlas::PageSize, GlyphAtlas::PageSize, "glyphs");
    std::unordered_map<std::uint64_t, AtlasGlyph> glyphs;

private:
    struct Row {
        int bottom, height, used;
    };
    std::vector<Row> rows_;
};

struct {
    std::vector<std::unique_ptr<AtlasPage>> pages;  // the newest is last
    int frame = -1, madeInFrame = 0;
    int atOnce = 0;
} atlas;

// Old pages are forgotten between frames only: within one, glyphs that were found stay where they are.
void BeginFrame() {
    if (atlas.frame == Clock::FrameCount()) return;
    atlas.frame = Clock::FrameCount();
    atlas.madeInFrame = 0;
    if (atlas.pages.size() > 2) atlas.pages.erase(atlas.pages.begin(), atlas.pages.end() - 2);
}

Rect Measures(const GlyphBitmap& bitmap, float scale) {
    const auto width = static_cast<float>(bitmap.width), height = static_cast<float>(bitmap.height);
    return {static_cast<float>(bitmap.left) * scale, (static_cast<float>(bitmap.top) - height) * scale, width * scale,
            height * scale};
}

AtlasGlyph MakeGlyph(int face, std::uint32_t glyph) {
    const GlyphBitmap bitmap = Typefaces::Draw(face, glyph, static_cast<int>(GlyphAtlas::FieldSize) * 2, margin);
    AtlasGlyph made;
    if (bitmap.pixels.empty()) return made;
    made.place = Measures(bitmap, GlyphAtlas::FieldSize / bitmap.size);
    if (bitmap.inColor) {
        made.picture = MakeSprite(Picture{bitmap.width, bitmap.height, bitmap.pixels}, "emoji");
        return made;
    }
    const int width = bitmap.width / 2, height = bitmap.height / 2;
    int x = 0, y = 0;
    if (!atlas.pages.back()->Place(width, height, x, y)) {
        atlas.pages.push_back(std::make_unique<AtlasPage>());
        if (!atlas.pages.back()->Place(width, height, x, y)) return made;
    }
    made.page = atlas.pages.back()->texture;
    made.pixels = {static_cast<float>(x), static_cast<float>(y), static_cast<float>(width), static_cast<float>(height)};
    made.page->Write(x, y, width, height,
                     MakeDistanceField(bitmap.pixels, bitmap.width, bitmap.height, GlyphAtlas::Spread));
    return made;
}

}  // namespace

const AtlasGlyph* GlyphAtlas::Find(int face, std::uint32_t glyph) {
    BeginFrame();
    const std::uint64_t key = static_cast<std::uint64_t>(face) << 32 | glyph;
    for (const auto& page : atlas.pages)
        if (const auto found = page->glyphs.find(key); found != page->glyphs.end()) return &found->second;
    if (!atlas.atOnce && atlas.madeInFrame++ >= glyphsPerFrame) return nullptr;
    if (atlas.pages.empty()) atlas.pages.push_back(std::make_unique<AtlasPage>());
    AtlasGlyph made = MakeGlyph(face, glyph);  // may start a new page
    return &atlas.pages.back()->glyphs.emplace(key, std::move(made)).first->second;
}

AtlasGlyph GlyphAtlas::Solid() {
    if (atlas.pages.empty()) atlas.pages.push_back(std::make_unique<AtlasPage>());
    return {atlas.pages.back()->texture, nullptr, {1, 1, solidSide - 2, solidSide - 2}, {}};
}

GlyphAtlas::AtOnce::AtOnce() {
    atlas.atOnce++;
}
GlyphAtlas::AtOnce::~AtOnce() {
    atlas.atOnce--;
}

void GlyphAtlas::Reset() {
    atlas.pages.clear();
}

}  // namespace Corvane
