/*
 * Finds the outlines around rectangles and, in Inside, the rectangles within outlines. Around
 * splits its input into connected groups and tries Walk on each, which merges one rectangle after
 * the other by following crossings. When Walk returns nothing, AddBorders builds the outlines from
 * the edges of a finer cut, which can also yield several outlines for a group, such as those of
 * holes.
 */
#include "Corvane.Runtime/rendering/grid/Outlines.h"

#include <map>
#include <set>

namespace Corvane::Outlines {
namespace {

bool IsSame(Vec2 a, Vec2 b) {
    return (a - b).Length() < 1e-5f;
}

float Turn(Vec2 from, Vec2 to) {  // positive for a turn to the left
    return from.x * to.y - from.y * to.x;
}

float SignedAngle(Vec2 from, Vec2 to) {
    const float turn = Turn(from, to);
    return std::abs(turn) <= 1e-5f ? 0 : std::atan2(turn, from.x * to.x + from.y * to.y);
}

float AreaOf(const LinkedShape& shape) {
    float twice = 0;
    for (std::size_t i = 0; i < shape.size(); i++) twice += Turn(shape[(i + 1) % shape.size()], shape[i]);
    return twice / 2;
}

// Counts overlaps once by cutting the earlier rectangles out of each: two squares of side 2 that
// share a square of side 1 give 4 + 3 = 7.
float AreaOf(std::span<const Rect> rects) {
    float area = 0;
    for (std::size_t i = 0; i < rects.size(); i++)
        for (const Rect& fresh : Substract(rects[i], rects.first(i))) area += fresh.width * fresh.height;
    return area;
}

// Returns nothing when the walk fails: it starts inside another rectangle, goes in circles, or the group has a hole.
std::optional<LinkedShape> Walk(std::span<const Rect> group) {
    std::optional<LinkedShape> shape = ToLinkedShape(group.front());
    for (const Rect& rect : group.subspan(1)) {
        shape = ContainsLinkedShape(rect, *shape) ? ToLinkedShape(rect) : Combine(*shape, ToLinkedShape(rect));
        if (!shape) return {};
    }
    // A hole shows in the area: eight unit cells around an empty one have an outer outline of 9
    // but cover only 8.
    return std::abs(AreaOf(*shape) - AreaOf(group)) < 1e-3f ? shape : std::nullopt;
}

using Point = std::pair<float, float>;

// Cuts the plane along all sides of the rectangles, and returns the edges between covered and uncovered pieces, by
// their start.
std::multimap<Point, Point> Borders(std::span<const Rect> group) {
    std::set<float> xs, ys;
    for (const Rect& rect : group) xs.insert({rect.x, rect.Right()}), ys.insert({rect.y, rect.Top()});
    // Each covered piece adds its edges clockwise, so covered ground lies to the right of an edge,
    // and the outlines of holes run anticlockwise.
    std::set<std::pair<Point, Point>> edges;
    for (auto x = xs.begin(), right = std::next(x); right != xs.end(); x = right++)
        for (auto y = ys.begin(), top = std::next(y); top != ys.end(); y = top++) {
            const Vec2 middle{(*x + *right) / 2, (*y + *top) / 2};
            if (std::ranges::none_of(group, [&](const Rect& rect) { return rect.Contains(middle); })) continue;
            const Point ring[] = {{*x, *y}, {*x, *top}, {*right, *top}, {*right, *y}, {*x, *y}};
            for (int i = 0; i < 4; i++)  // edges that two covered pieces share have opposite directions and cancel out
                if (!edges.erase({ring[i + 1], ring[i]})) edges.insert({ring[i], ring[i + 1]});
        }
    return {edges.begin(), edges.end()};
}

void AddBorders(std::span<const Rect> group, std::vector<LinkedShape>& outlines) {
    // Each pass takes one closed outline out of the edges. It starts at the lowest x, and there at
    // the lowest y, and ends when no unused edge starts where the last one stopped. Points in the
    // middle of a straight side are left out.
    for (std::multimap<Point, Point> edges = Borders(group); !edges.empty();) {
        LinkedShape& shape = outlines.emplace_back();
        Vec2 heading;
        for (auto edge = edges.begin(); edge != edges.end();) {
            const auto [from, to] = *edge;
            const Vec2 way{to.first - from.first, to.second - from.second};
            if (shape.empty() || Turn(heading, way) != 0) shape.push_back({from.first, from.second});
            heading = way;
            edges.erase(edge);
            edge = edges.find(to);
        }
    }
}

}  // namespace

std::optional<Vec2> LineIntersects(Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3) {
    const Vec2 d1 = p1 - p0, d2 = p3 - p2;
    const float g = Turn(d1, d2);
    // Scaled by both lengths, the test depends only on the angle. It also turns away sections of
    // length 0, so g is never 0 in the division.
    if (std::abs(g) <= 1e-5f * d1.Length() * d2.Length()) return {};
    const float t = Turn(d2, p0 - p2) / g, w = Turn(d1, p0 - p2) / g;
    if (t < 0 || t > 1 || w < 0 || w > 1) return {};
    return p0 + d1 * t;
}

std::optional<Section> FindClosestSection(Vec2 p0, Vec2 p1, const LinkedShape& shape) {
    std::optional<Section> best;
    const auto distance = [&](const Section& one) { return (one.point - p0).Length(); };
    const auto angle = [&](const Section& one) { return SignedAngle(p1 - p0, shape[one.next] - one.point); };
    for (std::size_t i = 0; i < shape.size(); i++) {
        std::size_t next = (i + 1) % shape.size();
        const std::optional<Vec2> point = LineIntersects(p0, p1, shape[i], shape[next]);
        // p0 may be the crossing where the walk has just changed shapes. At distance 0 it would
        // win again and send the walk back.
        if (!point || IsSame(*point, p0)) continue;
        while (next != i && IsSame(shape[next], *point)) next = (next + 1) % shape.size();
        const Section found{*point, next};
        // At equal distance, the path that turns furthest to the left wins.
        if (!best || distance(found) < distance(*best) ||
            (distance(found) == distance(*best) && angle(found) > angle(*best)))
            best = found;
    }
    return best;
}

// Walks along a from its first corner and changes to the other shape at each crossing, until it is
// back at the start. Clockwise squares from (0, 0) to (2, 2) and from (1, 1) to (3, 3) give (0,
// 0), (0, 2), (1, 2), (1, 3), (3, 3), (3, 1), (2, 1), (2, 0).
std::optional<LinkedShape> Combine(const LinkedShape& a, const LinkedShape& b) {
    if (a.size() < 2) return b;
    const LinkedShape *along = &a, *other = &b;
    LinkedShape traced{a.front()};
    // Room for all corners and one crossing for each pair of sides: 4 + 4 + 16 = 24 for two
    // rectangles. A longer walk is given up.
    const std::size_t mostCorners = a.size() + b.size() + a.size() * b.size();
    for (std::size_t next = 1; traced.size() <= mostCorners;) {
        Vec2 point = (*along)[next];
        if (const std::optional<Section> section = FindClosestSection(traced.back(), point, *other)) {
            std::swap(along, other);
            point = section->point, next = section->next;
        } else {
            next = (next + 1) % along->size();
        }
        if (IsSame(point, traced.front())) return traced;
        traced.push_back(point);
    }
    return {};
}

std::vector<std::vector<Rect>> GroupOverlapping(std::vector<Rect> rects) {
    std::vector<std::vector<Rect>> groups;
    while (!rects.empty()) {
        std::vector<Rect>& group = groups.emplace_back(1, rects.front());
        rects.erase(rects.begin());
        // The group grows during this loop, so neighbours of neighbours join it too. Counting i
        // down keeps erase from making the loop skip a rectangle.
        for (std::size_t member = 0; member < group.size(); member++)
            for (std::size_t i = rects.size(); i-- > 0;)
                if (IsIntersectOrNextTo(group[member], rects[i])) {
                    group.push_back(rects[i]);
                    rects.erase(rects.begin() + static_cast<std::ptrdiff_t>(i));
                }
    }
    return groups;
}

std::vector<LinkedShape> Around(std::vector<Rect> rects) {
    std::vector<LinkedShape> outlines;
    for (const std::vector<Rect>& group : GroupOverlapping(std::move(rects))) {
        if (std::optional<LinkedShape> shape = Walk(group))
            outlines.push_back(std::move(*shape));
        else
            AddBorders(group, outlines);
    }
    return outlines;
}

// Works in horizontal bands between the corners' heights: within a band, vertical edges alternately enter and leave the
// shape.
std::vector<Rect> Inside(std::span<const LinkedShape> outlines) {
    std::set<float> heights;
    for (const LinkedShape& shape : outlines)
        for (const Vec2 corner : shape) heights.insert(corner.y);
    std::vector<Rect> rects;
    if (heights.empty()) return rects;
    for (auto y = heights.begin(), top = std::next(y); top != heights.end(); y = top++) {
        const float middle = (*y + *top) / 2;
        std::vector<float> edges;
        for (const LinkedShape& shape : outlines)
            for (std::size_t i = 0; i < shape.size(); i++)
                if ((shape[i].y < middle) != (shape[(i + 1) % shape.size()].y < middle)) edges.push_back(shape[i].x);
        std::ranges::sort(edges);
        // Holes need no special case: sides at 0, 1, 2 and 3 give pieces from 0 to 1 and from 2 to
        // 3. Sides must be vertical, because only the x of their start is kept.
        for (std::size_t i = 0; i + 1 < edges.size(); i += 2)
            rects.push_back({edges[i], *y, edges[i + 1] - edges[i], *top - *y});
    }
    return rects;
}

}  // namespace Corvane::Outlines
