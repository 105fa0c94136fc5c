/*
 * Wraps Cairo's image surfaces and draws templates on them. Render lets librsvg draw the SVG and
 * then puts an emoji on top with Pango, while StandIn paints a pattern without needing a drawing.
 * Each surface keeps one context for its whole life, so transformations and colours set on it last
 * until they are changed. Failures of the libraries become an Error.
 */
#include "content/Surface.h"

#include <librsvg/rsvg.h>
#include <pango/pangocairo.h>

#include <algorithm>
#include <cstdint>

#include "base/Error.h"
#include "base/Files.h"

namespace Corvane {
namespace {

// Draws an emoji with Pango. As SVG text it would lose its colours, because the SVG renderer converts all letters to
// outlines.
void DrawEmoji(cairo_t* context, const std::string& emoji, double width, double height) {
    const std::unique_ptr<PangoLayout, void (*)(gpointer)> layout(pango_cairo_create_layout(context), g_object_unref);
    PangoFontDescription* font =
        pango_font_description_from_string("Noto Color Emoji 109px");  // the font's native size
    pango_layout_set_font_description(layout.get(), font);
    pango_font_description_free(font);
    pango_layout_set_text(layout.get(), emoji.c_str(), -1);
    PangoRectangle ink;
    // The ink is the rectangle that is really painted, without the spacing of the line. Centring
    // by it puts the visible picture in the middle.
    pango_layout_get_pixel_extents(layout.get(), &ink, nullptr);
    // Pango draws a box for a character that no font contains, which would otherwise pass as a
    // picture.
    if (pango_layout_get_unknown_glyphs_count(layout.get()) > 0 || ink.width <= 0)
        throw Error("no typeface has its emoji");
    // The smaller ratio makes the emoji fit in both directions and keeps its proportions.
    const double scale = std::min(width / ink.width, height / ink.height);
    // The origin moves to the centre before scaling, so this distance stays in pixels. The start
    // of the text is then shifted in unscaled units: ink from 4 to 124 has its centre at 64, so x
    // is -64.
    cairo_translate(context, width / 2, height / 2);
    cairo_scale(context, scale, scale);
    cairo_move_to(context, -ink.x - ink.width / 2.0, -ink.y - ink.height / 2.0);
    pango_cairo_show_layout(context, layout.get());
}

}  // namespace

Surface::Surface(int width, int height) : Surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height)) {}

// Takes ownership of the surface. Cairo returns an object with an error status instead of null,
// and a context made for a failed surface takes over its error. One check thus covers both,
// including a PNG that LoadPng couldn't read.
Surface::Surface(cairo_surface_t* surface) : surface_(surface), context_(cairo_create(surface)) {
    if (const cairo_status_t status = cairo_status(Context())) throw Error(cairo_status_to_string(status));
}

Surface::Area Surface::Whole() const {
    return {0, 0, cairo_image_surface_get_width(surface_.get()), cairo_image_surface_get_height(surface_.get())};
}

Surface::Area Surface::Covered() const {
    // Cairo may hold back drawing operations; they have to be finished before the pixels are read
    // directly.
    cairo_surface_flush(surface_.get());
    const Area whole = Whole();
    const unsigned char* row = cairo_image_surface_get_data(surface_.get());
    // The limits start reversed, so that the first visible pixel sets them all. Right and bottom
    // lie one beyond the last pixel: a single one at (3, 5) gives {3, 5, 1, 1}.
    int left = whole.width, top = whole.height, right = 0, bottom = 0;
    for (int y = 0; y < whole.height; y++, row += cairo_image_surface_get_stride(surface_.get()))
        for (int x = 0; x < whole.width; x++) {
            // In ARGB32 the alpha value is in the upper 8 bits of a pixel in native byte order, so
            // this test is independent of the machine's byte order.
            if (reinterpret_cast<const std::uint32_t*>(row)[x] >> 24 == 0) continue;
            left = std::min(left, x), right = std::max(right, x + 1);
            top = std::min(top, y), bottom = y + 1;
        }
    // A visible pixel makes `right` at least 1, so 0 means that there was none.
    return right == 0 ? whole : Area{left, top, right - left, bottom - top};
}

void Surface::Copy(const Surface& source, int x, int y) {
    // The pattern is transparent outside the source, so painting everything only affects the area
    // of the copy. With Cairo's default operator, the target shows through transparent pixels.
    cairo_set_source_surface(Context(), source.surface_.get(), x, y);
    cairo_paint(Context());
}

Surface Surface::LoadPng(const std::filesystem::path& file) {
    return Surface(cairo_image_surface_create_from_png(file.c_str()));
}

void Surface::SavePng(const std::filesystem::path& file) const {
    std::string bytes;
    const auto append = [](void* to, const unsigned char* data, unsigned size) {
        static_cast<std::string*>(to)->append(reinterpret_cast<const char*>(data), size);
        return CAIRO_STATUS_SUCCESS;
    };
    // The image is encoded in memory first, so an error in encoding leaves an existing file as it
    // was.
    if (const cairo_status_t status = cairo_surface_write_to_png_stream(surface_.get(), append, &bytes))
        throw Error(file.string() + ": " + cairo_status_to_string(status));
    WriteFile(file, bytes);
}

Surface Render(const Drawing& drawing, double scale, int width, int height) {
    Surface surface(width, height);
    struct Free {
        void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
    };
    GError* error = nullptr;
    const std::unique_ptr<RsvgHandle, Free> handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(drawing.svg.data()), drawing.svg.size(), &error));
    const RsvgRectangle area{0, 0, drawing.width * scale, drawing.height * scale};
    // Both steps report through the same `error`. If the first fails, the second is skipped, so
    // the message below belongs to the step that failed.
    if (handle && rsvg_handle_render_document(handle.get(), surface.Context(), &area, &error)) {
        // Has to come last, because DrawEmoji leaves the context moved and scaled.
        if (!drawing.emoji.empty()) DrawEmoji(surface.Context(), drawing.emoji, area.width, area.height);
        return surface;
    }
    const std::string message = error->message;
    g_error_free(error);
    throw Error(message);
}

Surface StandIn(int width, int height) {
    Surface surface(width, height);
    constexpr int square = 16;
    for (int y = 0; y < height; y += square)
        for (int x = 0; x < width; x += square) {
            // x and y are multiples of 16, so the sum counts squares: (16, 0) is odd and (16, 16)
            // is even, which gives a chessboard. Squares beyond the edge are clipped.
            if ((x + y) / square % 2)
                cairo_set_source_rgb(surface.Context(), 0.95, 0.29, 0.56);
            else
                cairo_set_source_rgb(surface.Context(), 0.04, 0.12, 0.17);
            cairo_rectangle(surface.Context(), x, y, square, square);
            cairo_fill(surface.Context());
        }
    return surface;
}

}  // namespace Corvane
