#pragma once

#include <cairo.h>

#include <filesystem>
#include <memory>
#include <string>

#include "content/Template.h"

namespace Corvane {

// Pixels in memory that can be drawn on.
class Surface {
public:
    Surface(int width, int height);  // transparent

    cairo_t* Context() const { return context_.get(); }

    struct Area {
        int x = 0, y = 0, width = 0, height = 0;  // from the upper left corner
    };
    Area Whole() const;
    Area Covered() const;  // the box around all that isn't transparent; the whole of an empty one

    void Copy(const Surface& source, int x, int y);  // x, y: where its upper left corner comes to lie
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

// One unit of the drawing becomes `scale` pixels. Throws an Error when it is no SVG.
Surface Render(const Drawing& drawing, double scale, int width, int height);
// What stands where a picture failed: nobody overlooks it.
Surface StandIn(int width, int height);

}  // namespace Corvane
