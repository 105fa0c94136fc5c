#pragma once

#include <string_view>
#include <vector>

#include "Engine/Component.h"
#include "Engine/Layout/Layout.h"

namespace Corvane {

// Places its direct children.
class LayoutGroup : public Component {
public:
    struct Padding {
        float left = 0, right = 0, top = 0, bottom = 0;
    };
    Padding padding;
    Vec2 align{0, 1};  // where the children stand when there is room: 0 is left and bottom, 1 is right and top

    void Refresh() { Layout::MarkDirty(Object()); }  // call it after changing a value while the group is shown

    void Enabled() { Refresh(); }
    void Disabled() { Refresh(); }
    void RectChanged();
    void ChildrenChanged();

protected:
    struct Slot {
        SceneObject* child;
        LayoutSize size;
    };
    // The children to place, in their order, with the size that they want along the axis. Valid until the next call.
    std::vector<Slot>& Slots(Axis axis);
    float Room(Axis axis) const;  // length along the axis without the padding
    float Around(Axis axis) const;
    float Before(Axis axis) const { return axis == Axis::Horizontal ? padding.left : padding.top; }
    // 0: at the left or top, 1: at the right or bottom
    float Share(Axis axis) const { return axis == Axis::Horizontal ? align.x : 1 - align.y; }

    virtual LayoutSize MeasureChildren(Axis axis) = 0;
    virtual void PlaceChildren(Axis axis) = 0;

private:
    friend struct LayoutPass;

    LayoutSize measured_[2];
    bool known_[2]{};  // whether `measured_` is up to date, for each axis
    std::vector<Slot> slots_;
    bool dirty_ = true, placing_ = false;
};

// One number for all sides, or left, right, top and bottom.
bool FromText(std::string_view text, LayoutGroup::Padding& padding);

// One row or column.
class LineGroup : public LayoutGroup {
public:
    float spacing = 0;
    // True: children get their preferred size. False: they keep their own.
    bool controlWidth = true, controlHeight = true;
    // Children share the remaining room, as if each were flexible.
    bool expandWidth = false, expandHeight = false;
    bool reverse = false;  // last child first

protected:
    explicit LineGroup(Axis line) : line_(line) {}
    LayoutSize MeasureChildren(Axis axis) override;
    void PlaceChildren(Axis axis) override;

private:
    bool Controls(Axis axis) const { return axis == Axis::Horizontal ? controlWidth : controlHeight; }
    bool Expands(Axis axis) const { return axis == Axis::Horizontal ? expandWidth : expandHeight; }
    std::vector<Slot>& WantedSlots(Axis axis);
    void PlaceInLine(std::vector<Slot>& slots);
    void PlaceAcross(const std::vector<Slot>& slots, Axis axis);

    Axis line_;
};

class HorizontalGroup : public LineGroup {
public:
    HorizontalGroup() : LineGroup(Axis::Horizontal) {}
};

class VerticalGroup : public LineGroup {
public:
    VerticalGroup() : LineGroup(Axis::Vertical) {}
};

// Cells of one size, row by row from the upper left.
class GridGroup : public LayoutGroup {
public:
    Vec2 cellSize{100, 100}, spacing;
    int columns = 0;           // 0: as many as the width holds
    bool centersRest = false;  // a last row that isn't full stands in the middle

protected:
    LayoutSize MeasureChildren(Axis axis) override;
    void PlaceChildren(Axis axis) override;

private:
    int Columns() const;
};

}  // namespace Corvane
