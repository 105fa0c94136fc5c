/*
 * Turns ImGui's triangles into clipped quads that a Painter can draw. Show() converts and clips
 * them, and asks for a repaint only if the corners differ from the stored ones. Paint() later
 * moves the stored corners into the graphic's area. Hits are decided by the window areas alone,
 * whatever is drawn there.
 */
#include "Engine/DeveloperGui/GuiSurface.h"

#include <imgui.h>

#include <algorithm>
#include <cstring>

namespace Corvane {
namespace {

using Corner = Painter::Corner;
using Shape = std::vector<Corner>;

// ImGui's v runs down from the upper edge of the texture, the painter's runs up, hence 1 - v.
Corner CornerOf(const ImDrawVert& vertex) {
    const ImVec4 color = ImGui::ColorConvertU32ToFloat4(vertex.col);
    return {{vertex.pos.x, vertex.pos.y}, {vertex.uv.x, 1 - vertex.uv.y}, {color.x, color.y, color.z, color.w}};
}

Corner Between(const Corner& a, const Corner& b, float share) {
    const auto mix = [share](float from, float to) { return from + (to - from) * share; };
    return {
        {mix(a.point.x, b.point.x), mix(a.point.y, b.point.y)},
        {mix(a.uv.x, b.uv.x), mix(a.uv.y, b.uv.y)},
        {mix(a.color.r, b.color.r), mix(a.color.g, b.color.g), mix(a.color.b, b.color.b), mix(a.color.a, b.color.a)}};
}

// Keeps the part of the shape where `inside` isn't negative; it must be linear in the point.
template <class Inside>
void Cut(Shape& shape, const Inside& inside) {
    // Most of the work is saved here for shapes that lie wholly inside: they stay as they are.
    if (std::ranges::all_of(shape, [&](const Corner& corner) { return inside(corner.point) >= 0; })) return;
    Shape kept;
    for (std::size_t i = 0; i < shape.size(); i++) {
        // The remainder closes the outline: the last corner is followed by the first.
        const Corner &from = shape[i], &to = shape[(i + 1) % shape.size()];
        const float a = inside(from.point), b = inside(to.point);
        if (a >= 0) kept.push_back(from);
        // The edge crosses the border where the linear value is 0: from 3 to -1 that is at 3 / (3
        // + 1) = 0.75 of the way. The signs differ, so the divisor can't be 0. A shape wholly
        // outside ends up empty.
        if ((a >= 0) != (b >= 0)) kept.push_back(Between(from, to, a / (a - b)));
    }
    shape = std::move(kept);
}

// x and y of the clip are its left and upper edges, z and w the right and lower ones. The cuts
// leave a convex shape convex, so it can be fanned out from corner 0 with two triangles a quad.
// Five corners give 0 1 2 3 and 0 3 4 4, where the repeated corner makes the second triangle
// empty. Fewer than three corners give nothing.
void AddClipped(std::vector<Corner>& quads, Shape& shape, const ImVec4& clip) {
    Cut(shape, [&](Vec2 p) { return p.x - clip.x; });
    Cut(shape, [&](Vec2 p) { return p.y - clip.y; });
    Cut(shape, [&](Vec2 p) { return clip.z - p.x; });
    Cut(shape, [&](Vec2 p) { return clip.w - p.y; });
    for (std::size_t i = 1; i + 1 < shape.size(); i += 2)
        for (const std::size_t corner : {std::size_t{0}, i, i + 1, std::min(i + 2, shape.size() - 1)})
            quads.push_back(shape[corner]);
}

}  // namespace

void GuiSurface::Show(const ImDrawData& data, std::vector<Rect> windows) {
    // Set before the comparison below can return, since a window may change its area while the
    // picture stays equal.
    windows_ = std::move(windows);
    std::vector<Corner> corners;
    Shape shape;
    for (int l = 0; l < data.CmdListsCount; l++) {
        const ImDrawList& list = *data.CmdLists[l];
        for (const ImDrawCmd& command : list.CmdBuffer) {
            const ImDrawIdx* index = list.IdxBuffer.Data + command.IdxOffset;
            const ImDrawVert* vertices = list.VtxBuffer.Data + command.VtxOffset;
            for (unsigned i = 0; i + 2 < command.ElemCount; i += 3) {
                shape = {CornerOf(vertices[index[i]]), CornerOf(vertices[index[i + 1]]),
                         CornerOf(vertices[index[i + 2]])};
                // Two consecutive triangles are mostly the halves of a rectangle.
                if (i + 5 < command.ElemCount && index[i + 3] == index[i] && index[i + 4] == index[i + 2]) {
                    // Triangles 0 1 2 and 0 2 3 share the diagonal from 0 to 2, so only the last
                    // index brings a new corner. Kept as one shape they yield one quad where two
                    // triangles would take two.
                    shape.push_back(CornerOf(vertices[index[i + 5]]));
                    i += 3;
                }
                AddClipped(corners, shape, command.ClipRect);
            }
        }
    }
    static_assert(sizeof(Corner) == 8 * sizeof(float));  // no padding: vertices are compared byte by byte
    // Unchanged windows cost no repaint. The test for empty vectors keeps possible null pointers
    // away from memcmp.
    if (corners.size() == corners_.size() &&
        (corners.empty() || std::memcmp(corners.data(), corners_.data(), corners.size() * sizeof(Corner)) == 0))
        return;
    corners_ = std::move(corners);
    Repaint();
}

// AddClipped() adds corners in fours, so each step finds a whole quad. y is turned upward again:
// 80 below a top of 1080 becomes 1000.
void GuiSurface::Paint(Painter& painter) {
    const Rect area = Area();
    for (std::size_t i = 0; i < corners_.size(); i += 4) {
        std::array<Corner, 4> quad;
        std::copy_n(&corners_[i], 4, quad.begin());
        for (Corner& corner : quad) corner.point = {area.x + corner.point.x, area.Top() - corner.point.y};
        painter.Quad(letters_, quad);
    }
}

bool GuiSurface::IsHit(const SceneObject&, Vec2 screen, Camera*) {
    return std::ranges::any_of(windows_, [screen](const Rect& window) { return window.Contains(screen); });
}

}  // namespace Corvane
