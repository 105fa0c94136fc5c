#include "Engine/Text/Typefaces.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <memory>

#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Corvane {
namespace {

struct FontFile {
    std::string name;
    int index;
    FT_Face face;  // null: the file can't be read
};

struct {
    FT_Library library = nullptr;
    std::vector<FontFile> files;
} typefaces;

void CopyCoverage(const FT_Bitmap& from, GlyphBitmap& to, int margin) {
    for (unsigned y = 0; y < from.rows; y++)
        std::copy_n(from.buffer + static_cast<std::ptrdiff_t>(y) * from.pitch, from.width,
                    to.pixels.begin() + static_cast<std::ptrdiff_t>(y + margin) * to.width + margin);
}

void CopyColors(const FT_Bitmap& from, GlyphBitmap& to) {  // BGRA
    for (unsigned y = 0; y < from.rows; y++) {
        const unsigned char* row = from.buffer + static_cast<std::ptrdiff_t>(y) * from.pitch;
        for (unsigned x = 0; x < from.width; x++, row += 4) {
            std::uint8_t* pixel = &to.pixels[(y * from.width + x) * 4];
            pixel[0] = row[2];
            pixel[1] = row[1];
            pixel[2] = row[0];
            pixel[3] = row[3];
        }
    }
}

}  // namespace

int Typefaces::Open(const std::string& file, int index) {
    const auto known = std::find_if(typefaces.files.begin(), typefaces.files.end(),
                                    [&](const FontFile& one) { return one.name == file && one.index == index; });
    if (known != typefaces.files.end()) return static_cast<int>(known - typefaces.files.begin());
    if (!typefaces.library) FT_Init_FreeType(&typefaces.library);
    FT_Face face = nullptr;
    if (FT_New_Face(typefaces.library, file.c_str(), index, &face))
        DebugLogger::LogException(Error("the typeface " + file + " can't be read"));
    if (face && face->num_fixed_sizes) FT_Select_Size(face, face->num_fixed_sizes - 1);
    typefaces.files.push_back({file, index, face});
    return static_cast<int>(typefaces.files.size()) - 1;
}

GlyphBitmap Typefaces::Draw(int index, std::uint32_t glyph, int size, int margin) {
    GlyphBitmap bitmap;
    const FT_Face face = typefaces.files[static_cast<std::size_t>(index)].face;
    if (!face) return bitmap;
    bitmap.inColor = face->num_fixed_sizes;
    if (!bitmap.inColor) FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(size));
    bitmap.size = face->size->metrics.y_ppem;
    if (FT_Load_Glyph(face, glyph, FT_LOAD_RENDER | (bitmap.inColor ? FT_LOAD_COLOR : FT_LOAD_NO_HINTING)))
        return bitmap;

    const FT_Bitmap& drawn = face->glyph->bitmap;
    if (!drawn.width || !drawn.rows) return bitmap;
    if (bitmap.inColor) {
        if (drawn.pixel_mode != FT_PIXEL_MODE_BGRA) return bitmap;
        margin = 0;
    }
    bitmap.left = face->glyph->bitmap_left - margin;
    bitmap.top = face->glyph->bitmap_top + margin;
    bitmap.width = static_cast<int>(drawn.width) + 2 * margin;
    bitmap.height = static_cast<int>(drawn.rows) + 2 * margin;
    if (!bitmap.inColor) {  // even sides and offsets, so that halving them gives whole pixels
        bitmap.width += bitmap.width & 1;
        bitmap.height += bitmap.height & 1;
    }
    bitmap.pixels.resize(static_cast<std::size_t>(bitmap.width) * bitmap.height * (bitmap.inColor ? 4 : 1));
    bitmap.inColor ? CopyColors(drawn, bitmap) : CopyCoverage(drawn, bitmap, margin);
    return bitmap;
}

void Typefaces::Reset() {
    if (typefaces.library) FT_Done_FreeType(typefaces.library);
    typefaces = {};
}

}  // namespace Corvane
