/*
 * Cuts rectangles out of one another and tests how they touch, with y growing upwards. The cut by
 * several rectangles applies the single cut to each piece left so far, so its pieces never
 * overlap.
 */
#include "Corvane.Runtime/foundation/RectExtensions.h"

#include <algorithm>

namespace Corvane {

std::vector<Rect> Substract(const Rect& source, const Rect& other) {
    const Rect common = source.IntersectWith(other);
    // Mere contact along an edge has no common area and leaves the source whole.
    if (common.width <= 0 || common.height <= 0) return {source};
    if (common == source) return {};
    std::vector<Rect> pieces;
    const auto add = [&](const Rect& piece) {
        if (piece.width > 0 && piece.height > 0) pieces.push_back(piece);
    };
    // Cutting (3,3,4,4) out of (0,0,10,10) gives the bands (0,7,10,3) and (0,0,10,3), then
    // (0,3,3,4) on the left and (7,3,3,4) on the right.
    add({source.x, common.Top(), source.width, source.Top() - common.Top()});
    add({source.x, source.y, source.width, common.y - source.y});
    add({source.x, common.y, common.x - source.x, common.height});
    add({common.Right(), common.y, source.Right() - common.Right(), common.height});
    return pieces;
}

std::vector<Rect> Substract(const Rect& source, std::span<const Rect> others) {
    std::vector<Rect> pieces{source};
    for (const Rect& other : others) {
        std::vector<Rect> rest;
        for (const Rect& piece : pieces) {
            const std::vector<Rect> parts = Substract(piece, other);
            rest.insert(rest.end(), parts.begin(), parts.end());
        }
        pieces = std::move(rest);
    }
    return pieces;
}

bool IsIntersectOrNextTo(const Rect& rect, const Rect& other) {
    const Rect common = rect.IntersectWith(other);
    return common.width >= 0 && common.height >= 0 && (common.width > 0 || common.height > 0);
}

LinkedShape ToLinkedShape(const Rect& rect) {
    return {{rect.x, rect.y}, {rect.x, rect.Top()}, {rect.Right(), rect.Top()}, {rect.Right(), rect.y}};
}

bool ContainsLinkedShape(const Rect& rect, const LinkedShape& shape) {
    // An outline without corners counts as contained.
    return std::all_of(shape.begin(), shape.end(), [&](Vec2 corner) { return rect.Contains(corner); });
}

}  // namespace Corvane
