#include "Engine/Text/GlyphAtlas.h"

#include <algorithm>
#include <atomic>
#include <unordered_map>
#include <vector>

#include "Engine/Drawing/Sprite.h"
#include "Engine/Drawing/Texture.h"
#include "Engine/Engine.h"
#include "Engine/Loom.h"
#include "Engine/Text/DistanceField.h"
#include "Engine/Text/Typefaces.h"

namespace Corvane {
namespace {

constexpr int glyphsPerFrame = 64;  // limit for one frame: they take 3 ms of the main thread
// So many don't wait for a worker, which takes another 0.3 ms each. Most new texts lack no more letters, and when the
// next frame is late, as on loading screens, a word would stand there with a gap.
constexpr int finishedAtOnce = 4;
// in pixels of the drawn glyph, which is twice as large as the stored one
constexpr int margin = static_cast<int>(GlyphAtlas::Spread) * 2;

constexpr int solidSide = 4;

// A distance field that a worker makes.
struct FieldWork {
    GlyphBitmap bitmap;
    std::vector<std::uint8_t> field;
    std::atomic<bool> done = false;
};

struct StoredGlyph {
    AtlasGlyph glyph;
    std::shared_ptr<FieldWork> work;  // set until the glyph is drawn
};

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
    std::unordered_map<std::uint64_t, StoredGlyph> glyphs;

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

// Old pages are dropped only between frames, so that references to glyphs stay valid within one.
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

std::vector<std::uint8_t> MakeField(const GlyphBitmap& bitmap) {
    return MakeDistanceField(bitmap.pixels, bitmap.width, bitmap.height, GlyphAtlas::Spread);
}

void PutOnPage(StoredGlyph& stored, std::vector<std::uint8_t> field) {
    const auto whole = [](float value) { return static_cast<int>(value); };
    const Rect& at = stored.glyph.pixels;
    stored.glyph.page->Write(whole(at.x), whole(at.y), whole(at.width), whole(at.height), std::move(field));
    stored.glyph.drawn = true;
    stored.work = nullptr;
}

void StartField(StoredGlyph& stored, GlyphBitmap bitmap) {
    if (atlas.atOnce || atlas.madeInFrame <= finishedAtOnce) return PutOnPage(stored, MakeField(bitmap));
    stored.glyph.drawn = false;
    stored.work = std::make_shared<FieldWork>();
    stored.work->bitmap = std::move(bitmap);
    Loom::RunAsync([work = stored.work] {
        work->field = MakeField(work->bitmap);
        work->done = true;
    });
}

void TakeField(StoredGlyph& stored) {
    const bool dropped = stored.work.use_count() == 1;  // true when the workers were stopped
    if (stored.work->done)
        PutOnPage(stored, std::move(stored.work->field));
    else if (dropped || atlas.atOnce)
        PutOnPage(stored, MakeField(stored.work->bitmap));
}

StoredGlyph MakeGlyph(int face, std::uint32_t glyph) {
    GlyphBitmap bitmap = Typefaces::Draw(face, glyph, static_cast<int>(GlyphAtlas::FieldSize) * 2, margin);
    StoredGlyph stored;
    AtlasGlyph& made = stored.glyph;
    if (bitmap.pixels.empty()) return stored;
    made.place = Measures(bitmap, GlyphAtlas::FieldSize / bitmap.size);
    if (bitmap.inColor) {
        made.picture = MakeSprite(Picture{bitmap.width, bitmap.height, bitmap.pixels}, "emoji");
        return stored;
    }
    const int width = bitmap.width / 2, height = bitmap.height / 2;
    int x = 0, y = 0;
    if (!atlas.pages.back()->Place(width, height, x, y)) {
        atlas.pages.push_back(std::make_unique<AtlasPage>());
        if (!atlas.pages.back()->Place(width, height, x, y)) return stored;
    }
    made.page = atlas.pages.back()->texture;
    made.pixels = {static_cast<float>(x), static_cast<float>(y), static_cast<float>(width), static_cast<float>(height)};
    StartField(stored, std::move(bitmap));
    return stored;
}

}  // namespace

const AtlasGlyph* GlyphAtlas::Find(int face, std::uint32_t glyph) {
    BeginFrame();
    const std::uint64_t key = static_cast<std::uint64_t>(face) << 32 | glyph;
    for (const auto& page : atlas.pages)
        if (const auto found = page->glyphs.find(key); found != page->glyphs.end()) {
            if (found->second.work) TakeField(found->second);
            return &found->second.glyph;
        }
    if (!atlas.atOnce && atlas.madeInFrame++ >= glyphsPerFrame) return nullptr;
    if (atlas.pages.empty()) atlas.pages.push_back(std::make_unique<AtlasPage>());
    StoredGlyph made = MakeGlyph(face, glyph);  // may start a new page
    return &atlas.pages.back()->glyphs.emplace(key, std::move(made)).first->second.glyph;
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
