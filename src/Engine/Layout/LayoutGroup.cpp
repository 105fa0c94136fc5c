/*
 * Measures the children of rows, columns and grids and gives each a position and length, one axis
 * per call. LayoutPass supplies each child's size and carries out the placing. Measuring and
 * placing both read the children anew through Slots, which fills one vector per group, so slots
 * from one call are gone after the next. Widths must be placed before heights are measured,
 * because a grid derives its number of rows from its current width.
 */
#include "Engine/Layout/LayoutGroup.h"

#include <algorithm>
#include <cmath>

#include "Engine/Layout/LayoutElement.h"
#include "Engine/Layout/LayoutPass.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/SceneObject.h"

namespace Corvane {
namespace {

LayoutSize Sum(LayoutSize a, LayoutSize b) {
    return {a.min + b.min, a.preferred + b.preferred, a.flexible + b.flexible};
}
LayoutSize Max(LayoutSize a, LayoutSize b) {
    return {std::max(a.min, b.min), std::max(a.preferred, b.preferred), std::max(a.flexible, b.flexible)};
}
LayoutSize Grow(LayoutSize size, float by) {
    return {size.min + by, size.preferred + by, size.flexible};
}

}  // namespace

void LayoutGroup::RectChanged() {
    if (IsEnabled()) LayoutPass::Resized(*this);
}

void LayoutGroup::ChildrenChanged() {
    if (!placing_) Refresh();
}

// Refills the same vector, which keeps its memory between calls. Callers may change or reverse the
// slots, since the next call starts again from the children.
std::vector<LayoutGroup::Slot>& LayoutGroup::Slots(Axis axis) {
    slots_.clear();
    for (std::size_t i = 0; i < Object().ChildCount(); i++)
        if (SceneObject& child = Object().Child(i); LayoutPass::TakesPart(child))
            slots_.push_back({&child, LayoutPass::SizeOf(child, axis)});
    return slots_;
}

float LayoutGroup::Around(Axis axis) const {
    return axis == Axis::Horizontal ? padding.left + padding.right : padding.top + padding.bottom;
}

float LayoutGroup::Room(Axis axis) const {
    const Vec2 size = Object().Place().GetRect().Size();
    return (axis == Axis::Horizontal ? size.x : size.y) - Around(axis);
}

// --- lines

std::vector<LayoutGroup::Slot>& LineGroup::WantedSlots(Axis axis) {
    std::vector<Slot>& slots = Slots(axis);
    for (Slot& slot : slots) {
        // A child that isn't controlled asks for exactly the length it has, as minimum and as
        // preferred size, so it can't be shrunk. PlaceAcross relies on this when it takes the
        // preferred size as its length.
        if (!Controls(axis)) {
            const float length = LayoutPass::LengthOf(*slot.child, axis);
            slot.size = {length, length, 0};
        }
        // Must follow the replacement above, which sets flexible to 0. A child with a larger value
        // keeps it.
        if (Expands(axis)) slot.size.flexible = std::max(slot.size.flexible, 1.0f);
    }
    return slots;
}

LayoutSize LineGroup::MeasureChildren(Axis axis) {
    LayoutSize all;
    const std::vector<Slot>& slots = WantedSlots(axis);
    for (const Slot& slot : slots) all = axis == line_ ? Sum(all, slot.size) : Max(all, slot.size);
    // Three children have two gaps. Without the check for an empty list, the unsigned size() - 1
    // would wrap to a huge number.
    if (axis == line_ && !slots.empty()) all = Grow(all, spacing * static_cast<float>(slots.size() - 1));
    return Grow(all, Around(axis));
}

void LineGroup::PlaceChildren(Axis axis) {
    std::vector<Slot>& slots = WantedSlots(axis);
    axis == line_ ? PlaceInLine(slots) : PlaceAcross(slots, axis);
}

// Each child gets its minimum, then its preferred size as far as there is room, then its share of the rest.
void LineGroup::PlaceInLine(std::vector<Slot>& slots) {
    if (slots.empty()) return;
    if (reverse) std::ranges::reverse(slots);
    LayoutSize all;
    for (const Slot& slot : slots) all = Sum(all, slot.size);
    const float room = Room(line_) - spacing * static_cast<float>(slots.size() - 1);
    const float wish = all.preferred - all.min;
    // With room for 100 and two children of minimum 20 and preferred 60, this is (100 - 40) / 80 =
    // 0.75, and each gets 50. With less room than the minimums need it is 0, and the children
    // stick out. If no child wants more than its minimum, 1 avoids a division by zero.
    const float granted = wish > 0 ? std::clamp((room - all.min) / wish, 0.0f, 1.0f) : 1;
    const float rest = std::max(room - all.preferred, 0.0f);
    const float portion = all.flexible > 0 ? rest / all.flexible : 0;
    float at = Before(line_);
    if (all.flexible <= 0) at += (room - (all.min + wish * granted)) * Share(line_);
    for (const Slot& slot : slots) {
        const float wanted = slot.size.min + (slot.size.preferred - slot.size.min) * granted;
        const float given = wanted + slot.size.flexible * portion;
        // A child that isn't controlled keeps its length and is aligned inside its part: centered,
        // 80 in a part of 120 begins 20 further in.
        const float length = Controls(line_) ? given : wanted;
        LayoutPass::Put(*slot.child, line_, at + (given - length) * Share(line_), length);
        at += given + spacing;
    }
}

void LineGroup::PlaceAcross(const std::vector<Slot>& slots, Axis axis) {
    const float room = Room(axis);
    for (const Slot& slot : slots) {
        // A flexible child fills the room, another stops at its preferred size. The minimum wins
        // over both: with room for 100 and a minimum of 120 the length is 120, and the child
        // sticks out.
        const float most = slot.size.flexible > 0 ? room : slot.size.preferred;
        const float length = Controls(axis) ? std::max(std::min(room, most), slot.size.min) : slot.size.preferred;
        LayoutPass::Put(*slot.child, axis, Before(axis) + (room - length) * Share(axis), length);
    }
}

// --- grids

int GridGroup::Columns() const {
    if (columns > 0) return columns;
    const float step = cellSize.x + spacing.x;
    // The last cell has no gap after it, so one spacing is added to the room: 320 with cells of
    // 100 and spacing 10 gives 330 / 110 = 3. The 0.01 keeps a rounding error from costing a
    // column. The result is at least 1, since callers divide by it.
    return step > 0 ? std::max(1, static_cast<int>((Room(Axis::Horizontal) + spacing.x + 0.01f) / step)) : 1;
}

LayoutSize GridGroup::MeasureChildren(Axis axis) {
    const auto count = static_cast<float>(Slots(axis).size());
    const auto length = [this, axis](float cells) {
        const float cell = axis == Axis::Horizontal ? cellSize.x : cellSize.y;
        const float gap = axis == Axis::Horizontal ? spacing.x : spacing.y;
        return Around(axis) + (cells > 0 ? cells * (cell + gap) - gap : 0);
    };
    if (axis == Axis::Vertical) {
        const float rows = std::ceil(count / static_cast<float>(Columns()));
        return {length(rows), length(rows), 0};
    }
    if (columns > 0) return {length(static_cast<float>(columns)), length(static_cast<float>(columns)), 0};
    // the number of columns that makes the grid about square
    return {length(std::min(count, 1.0f)), length(std::ceil(std::sqrt(count))), 0};
}

void GridGroup::PlaceChildren(Axis axis) {
    const std::vector<Slot>& slots = Slots(axis);
    const auto columnCount = static_cast<std::size_t>(Columns());
    const std::size_t rows = (slots.size() + columnCount - 1) / columnCount;
    const bool across = axis == Axis::Horizontal;
    const float cell = across ? cellSize.x : cellSize.y, gap = across ? spacing.x : spacing.y;
    const auto cells = static_cast<float>(across ? std::min(columnCount, slots.size()) : rows);
    const float start = Before(axis) + (Room(axis) - (cells * (cell + gap) - gap)) * Share(axis);
    // Seven cells in three columns leave a rest of 1. The inset is then (3 - 1) * (cell + gap) /
    // 2, one whole step, which puts the last cell below the middle column.
    const std::size_t rest = centersRest && across && rows > 1 ? slots.size() % columnCount : 0;
    const float inset = static_cast<float>(columnCount - rest) * (cell + gap) / 2;
    for (std::size_t i = 0; i < slots.size(); i++) {
        const std::size_t index = across ? i % columnCount : i / columnCount;
        // Only the last `rest` children get the inset; with a rest of 0 none does.
        const float before = start + (i + rest < slots.size() ? 0 : inset);
        LayoutPass::Put(*slots[i].child, axis, before + static_cast<float>(index) * (cell + gap), cell);
    }
}

bool FromText(std::string_view text, LayoutGroup::Padding& padding) {
    if (FromText(text, padding.left)) {
        padding.right = padding.top = padding.bottom = padding.left;
        return true;
    }
    // The Rect only carries four numbers here: its width and height hold top and bottom.
    Rect sides;
    if (!FromText(text, sides)) return false;
    padding = {sides.x, sides.y, sides.width, sides.height};
    return true;
}

ELEMENT(LayoutGroup).Value("padding", &LayoutGroup::padding).Value("align", &LayoutGroup::align);
ELEMENT(LineGroup)
    .Like("LayoutGroup")
    .Value("spacing", &LineGroup::spacing)
    .Value("controlWidth", &LineGroup::controlWidth)
    .Value("controlHeight", &LineGroup::controlHeight)
    .Value("expandWidth", &LineGroup::expandWidth)
    .Value("expandHeight", &LineGroup::expandHeight)
    .Value("reverse", &LineGroup::reverse);
ELEMENT(HorizontalGroup).Like("LineGroup");
ELEMENT(VerticalGroup).Like("LineGroup");
ELEMENT(GridGroup)
    .Like("LayoutGroup")
    .Value("cellSize", &GridGroup::cellSize)
    .Value("spacing", &GridGroup::spacing)
    .Value("columns", &GridGroup::columns)
    .Value("centersRest", &GridGroup::centersRest);
ELEMENT(LayoutElement)
    .Value("ignoreLayout", &LayoutElement::ignoreLayout)
    .Value("min", &LayoutElement::min)
    .Value("preferred", &LayoutElement::preferred)
    .Value("max", &LayoutElement::max)
    .Value("flexible", &LayoutElement::flexible);
ELEMENT(ContentFitter).Value("horizontal", &ContentFitter::horizontal).Value("vertical", &ContentFitter::vertical);

}  // namespace Corvane
