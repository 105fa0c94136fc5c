#pragma once

#include <optional>
#include <span>
#include <vector>

#include "Corvane.Runtime/foundation/RectExtensions.h"

// Closed outlines around rectangles. They run clockwise; those of holes run the other way.
namespace Corvane::Outlines {

// The intersection of two segments, ends included. Parallel segments have none.
std::optional<Vec2> LineIntersects(Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3);

struct Section {
    Vec2 point;
    std::size_t next;  // index of the corner at which the shape goes on from there
};
// The first point after p0 at which the segment to p1 meets the shape; of several outlines there, the one that turns
// most to the left.
std::optional<Section> FindClosestSection(Vec2 p0, Vec2 p1, const LinkedShape& shape);

// Walks along `a` from its first corner, and changes to the other outline wherever they meet. Returns nothing when the
// walk doesn't come back to its start, which happens where edges lie on each other.
std::optional<LinkedShape> Combine(const LinkedShape& a, const LinkedShape& b);

// Groups rectangles that overlap or share a piece of an edge, directly or through others.
std::vector<std::vector<Rect>> GroupOverlapping(std::vector<Rect> rects);

// One outline for each group, and one for each hole in it.
std::vector<LinkedShape> Around(std::vector<Rect> rects);

// What the outlines enclose, as rectangles that don't overlap.
std::vector<Rect> Inside(std::span<const LinkedShape> outlines);

}  // namespace Corvane::Outlines
