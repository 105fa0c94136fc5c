#pragma once

#include <cairo.h>

#include <filesystem>
#include <memory>
#include <string>

#include "content/Template.h"

namespace Corvane {

// An image in memory for drawing.
class Surface {
public:
    Surface(int width, int height);  // initially transparent

    cairo_t* Context() const { return context_.get(); }

    struct Area {
        int x = 0, y = 0, width = 0, height = 0;  // from the upper left corner
    };
    Area Whole() const;
    Area Covered() const;  // the smallest area that contains all visible pixels; the whole surface if there are none

    void Copy(const Surface& source, int x, int y);  // x, y: target of the upper left corner
    static Surface LoadPng(const std::filesystem::path& file);
    void SavePng(const std::filesystem::path& file) const;

private:
    explicit Surface(cairo_surface_t* surface);

    struct Free {
        void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
        void operator()(cairo_t* context) const { cairo_destroy(context); }
    };
    std::unique_ptr<cairo_surface_t, Free> surface_;
    std::unique_ptr<cairo_t, Free> context_;
};

// `scale`: pixels for one unit of the drawing. Throws an Error for invalid SVG.
Surface Render(const Drawing& drawing, double scale, int width, int height);
// Replaces a picture that couldn't be drawn. It is striking, so that the error isn't overlooked.
Surface StandIn(int width, int height);

}  // namespace Corvane
