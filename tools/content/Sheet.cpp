/*
 * Loads the index and all its pages, then draws every entry into a grid of 12 columns, shrunk to
 * fit and with its name below. Pages are loaded in the order of the index, because entries refer
 * to them by position. Each cell sets up its own coordinates and restores them, so that cells
 * don't affect each other.
 */
#include <algorithm>
#include <vector>

#include "Engine/Drawing/PictureIndex.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/Json.h"
#include "content/Pictures.h"
#include "content/Surface.h"

namespace Corvane {
namespace {

constexpr int cell = 176, picture = 132, columns = 12;

void DrawCell(cairo_t* to, const PictureIndex::Entry& entry, const Surface& page, int column, int row) {
    cairo_save(to);
    cairo_translate(to, column * cell + 4, row * cell + 4);
    cairo_set_source_rgb(to, 0.14, 0.36, 0.42);
    cairo_rectangle(to, 0, 0, cell - 8, cell - 8);
    cairo_fill(to);

    cairo_set_source_rgb(to, 1, 0.96, 0.87);
    cairo_set_font_size(to, 14);
    cairo_text_extents_t extents;
    cairo_text_extents(to, entry.name.c_str(), &extents);
    cairo_save(to);
    cairo_translate(to, 6, cell - 16);
    // Squeezes a long name into the 156 pixels available: a width of 312 gives 0.5. An empty name
    // of width 0 gives infinity, so the minimum is 1.
    cairo_scale(to, std::min(1.0, (cell - 20) / extents.width), 1);
    cairo_move_to(to, 0, 0);
    cairo_show_text(to, entry.name.c_str());
    cairo_restore(to);

    // Large pictures shrink, small ones keep their size: 264 x 100 gives 0.5.
    const double scale = std::min(1.0, static_cast<double>(picture) / std::max(entry.width, entry.height));
    cairo_translate(to, (cell - 8 - entry.width * scale) / 2, 6 + (picture - entry.height * scale) / 2);
    cairo_scale(to, scale, scale);
    // The source is the whole page, shifted so that the entry begins at the origin; without the
    // clip, its neighbours would show too.
    cairo_rectangle(to, 0, 0, entry.width, entry.height);
    cairo_clip(to);
    cairo_set_source_surface(to, cairo_get_target(page.Context()), -entry.x, -entry.y);
    cairo_paint(to);
    cairo_restore(to);
}

}  // namespace

void MakeSheet(const std::filesystem::path& folder, const std::filesystem::path& file) {
    const std::optional<std::string> text = ReadFile(folder / "index.json");
    if (!text) throw Error("no pictures in " + folder.string());
    const auto index = FromJson<PictureIndex>(*text);
    std::vector<Surface> pages;
    for (const PictureIndex::Page& page : index.pages) pages.push_back(Surface::LoadPng(folder / page.file));

    const int count = static_cast<int>(index.pictures.size());
    // Rounds up to full rows: 25 pictures need 36 / 12 = 3, which are 528 pixels high.
    Surface sheet(columns * cell, (count + columns - 1) / columns * cell);
    cairo_set_source_rgb(sheet.Context(), 0.06, 0.18, 0.24);
    cairo_paint(sheet.Context());
    for (int i = 0; i < count; i++) {
        const PictureIndex::Entry& entry = index.pictures[static_cast<std::size_t>(i)];
        DrawCell(sheet.Context(), entry, pages[static_cast<std::size_t>(entry.page)], i % columns, i / columns);
    }
    sheet.SavePng(file);
}

}  // namespace Corvane
