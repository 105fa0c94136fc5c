#pragma once

#include <span>
#include <vector>

#include "base/Geometry.h"

namespace Corvane {

// The corners of a closed outline, in order; the last is joined to the first.
using LinkedShape = std::vector<Vec2>;

// The parts of `source` outside `other`: the upper and the lower band, then what is left and right between them.
std::vector<Rect> Substract(const Rect& source, const Rect& other);
// The parts of `source` outside all of `others`.
std::vector<Rect> Substract(const Rect& source, std::span<const Rect> others);

// They overlap or share a piece of an edge; a common corner isn't enough.
bool IsIntersectOrNextTo(const Rect& rect, const Rect& other);

LinkedShape ToLinkedShape(const Rect& rect);  // clockwise from the lower left corner
// Every corner lies within; the right and the upper edge don't belong to the rectangle.
bool ContainsLinkedShape(const Rect& rect, const LinkedShape& shape);

}  // namespace Corvane
