/*
 * Adapts sizes, spacing, parents and sorting orders to the space at hand. The size helpers react
 * to a changed rect, while spacing and row membership are checked in the frame updates and the
 * sorting order before drawing.
 */
#include "Tovrenn.Runtime/ui/layout/ScreenFit.h"

#include <utility>

#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/Layout/LayoutGroup.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

void MaintainRatio::RectChanged() {
    Transform& place = Object().Place();
    const float height = place.GetRect().height;
    // Only the width is written below, so a call caused by that write ends here.
    if (height == lastHeight_) return;
    lastHeight_ = height;
    place.SetSizeDelta({height * ratio, place.SizeDelta().y});
}

void ScaleBySize::RectChanged() {
    // With the defaults, a width of 2048 gives 1 + 0.75 * (1.333 - 1) = 1.25, and 1152 gives about
    // 0.81.
    const float scale = 1 + factor * (Object().Place().GetRect().width / referentialWidth - 1);
    Object().Place().SetLocalScale({scale, scale, scale});
}

void AdjustSpacingBySize::LateUpdate() {
    const SceneObject* measured = useParent ? Object().Parent() : &Object();
    auto* const grid = Object().Get<GridGroup>();
    if (!measured || !grid || !grid->columns) return;
    const float width = measured->Place().GetRect().width;
    // Stores the new width while comparing it with the old one. The initial -1 makes the first
    // call compute the spacing.
    if (width == std::exchange(width_, width)) return;
    // The extra width is shared among the columns: 400 more at factor 0.75 with 4 columns adds 75
    // to each gap.
    const float more = factor * (width - referentialWidth) / static_cast<float>(grid->columns);
    grid->spacing = {spacing.x + more, spacing.y};
    grid->Refresh();
}

// Records the place in the scene before Update() can move the object into the row.
void ParentOnLayoutSpace::Started() {
    const Transform& place = Object().Place();
    position_ = place.AnchoredPosition();
    anchorMin_ = place.AnchorMin(), anchorMax_ = place.AnchorMax();
}

void ParentOnLayoutSpace::Update() {
    if (!layoutGroup) return;
    SceneObject& row = layoutGroup->Object();
    const float width = row.Place().GetRect().width;
    const float wanted = Layout::Measure(row, Axis::Horizontal).preferred;
    // Inside the row, the preferred width includes this object; outside, its width and one gap
    // must be added. With 800 for the others, 200 for this and a gap of 20, both limits are 1020,
    // so the object doesn't flip back and forth.
    if (Object().Parent() == &row && width < wanted) {
        Object().SetParent(row.Parent());
        Object().Place().SetAnchors(anchorMin_, anchorMax_);
        Object().Place().SetAnchoredPosition(position_);
    } else if (Object().Parent() == row.Parent() &&
               width >= wanted + Object().Place().GetRect().width + layoutGroup->spacing) {
        Object().SetParent(&row);
    }
}

void OffsetSortingOrder::Enabled() {
    // The order is applied again before each drawing, because the parent's order may have changed.
    drawing_ = Engine::BeforeDrawing().Connect([this] { Apply(); });
    Apply();
}

void OffsetSortingOrder::Apply() {
    auto* const canvas = Object().Get<Canvas>();
    if (!canvas) return;
    const Canvas* parent = canvas->Parent();
    canvas->overrideSorting = true;
    canvas->sortingOrder = (parent ? parent->Order() : 0) + offset;
}

ELEMENT(MaintainRatio).Value("ratio", &MaintainRatio::ratio);
ELEMENT(ScaleBySize).Value("referentialWidth", &ScaleBySize::referentialWidth).Value("factor", &ScaleBySize::factor);
ELEMENT(AdjustSpacingBySize)
    .Value("useParent", &AdjustSpacingBySize::useParent)
    .Value("referentialWidth", &AdjustSpacingBySize::referentialWidth)
    .Value("spacing", &AdjustSpacingBySize::spacing)
    .Value("factor", &AdjustSpacingBySize::factor);
ELEMENT(ParentOnLayoutSpace).Value("layoutGroup", &ParentOnLayoutSpace::layoutGroup);
ELEMENT(OffsetSortingOrder).Value("offset", &OffsetSortingOrder::offset);

}  // namespace Korrund
