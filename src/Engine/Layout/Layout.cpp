/*
 * Sizes and places the children of layout groups after changes. MarkDirty climbs from a changed
 * object to the outermost group that depends on it and puts that into waitingLayouts; Step works
 * the list off, while Rebuild does so at once for one branch. Each run goes down the tree twice,
 * all widths before all heights, because heights may depend on widths. Groups keep their
 * measurements in measured_ until they are marked again. A run can mark further objects, so both
 * callers repeat it for a limited number of rounds.
 */
#include "Engine/Layout/Layout.h"

#include <algorithm>
#include <utility>

#include "Engine/Canvas.h"
#include "Engine/Layout/LayoutElement.h"
#include "Engine/Layout/LayoutGroup.h"
#include "Engine/Layout/LayoutPass.h"
#include "Engine/SceneObject.h"
#include "Engine/Text/Fonts.h"

namespace Corvane {
namespace {

// Where the next layout begins: the outermost group of each chain of changed groups.
std::vector<Ref<SceneObject>> waitingLayouts;

constexpr int mostRounds = 8;  // limit for elements that change again during the layout

float& Part(Vec2& v, Axis axis) {
    return axis == Axis::Horizontal ? v.x : v.y;
}
float Part(const Vec2& v, Axis axis) {
    return axis == Axis::Horizontal ? v.x : v.y;
}

ContentFitter::Fit FitOf(const SceneObject& object, Axis axis) {
    const ContentFitter* fitter = object.Get<ContentFitter>();
    if (!fitter || !fitter->IsEnabled()) return ContentFitter::Fit::Free;
    return axis == Axis::Horizontal ? fitter->horizontal : fitter->vertical;
}

}  // namespace

// A disabled group counts as none, which also ends the chain that MarkDirty climbs.
LayoutGroup* LayoutPass::GroupOf(const SceneObject& object) {
    LayoutGroup* group = object.Get<LayoutGroup>();
    return group && group->IsEnabled() ? group : nullptr;
}

// A disabled LayoutElement can't take its object out of the layout.
bool LayoutPass::TakesPart(const SceneObject& child) {
    if (!child.IsActiveSelf() || !child.Place().HasRect()) return false;
    const LayoutElement* element = child.Get<LayoutElement>();
    return !element || !element->ignoreLayout || !element->IsEnabled();
}

// The group's measurement comes first, else that of a LayoutSource; an enabled LayoutElement then
// replaces single values, where a negative one means "not set".
LayoutSize LayoutPass::SizeOf(SceneObject& object, Axis axis) {
    LayoutSize size;
    if (LayoutGroup* group = GroupOf(object)) {
        Measure(*group, axis);
        size = group->measured_[static_cast<int>(axis)];
    } else if (const LayoutSource* source = object.Get<LayoutSource>()) {
        // The height is asked for at the current width, so widths must be placed before.
        const float width = axis == Axis::Vertical ? object.Place().GetRect().width : 0;
        size.preferred = Part(source->PreferredSize(width), axis);
    }
    if (const LayoutElement* element = object.Get<LayoutElement>(); element && element->IsEnabled()) {
        if (const float min = Part(element->min, axis); min >= 0) size.min = min;
        if (const float preferred = Part(element->preferred, axis); preferred >= 0) size.preferred = preferred;
        if (const float flexible = Part(element->flexible, axis); flexible >= 0) size.flexible = flexible;
        if (const float max = Part(element->max, axis); max >= 0) size.preferred = std::min(size.preferred, max);
    }
    // The minimum wins over the maximum: min 50, preferred 200 and max 40 give first 40, then 50.
    size.preferred = std::max(size.preferred, size.min);
    return size;
}

float LayoutPass::LengthOf(SceneObject& object, Axis axis) {
    switch (FitOf(object, axis)) {
        case ContentFitter::Fit::Min:
            return SizeOf(object, axis).min;
        case ContentFitter::Fit::Preferred:
            return SizeOf(object, axis).preferred;
        default:
            return Part(object.Place().GetRect().Size(), axis);
    }
}

void LayoutPass::Put(SceneObject& child, Axis axis, float from, float length) {
    Transform& place = child.Place();
    // Mirrors the place for right-to-left text: in a parent 300 wide, 10 from the left with length
    // 50 becomes 300 - 10 - 50 = 240.
    if (axis == Axis::Horizontal && Fonts::RightToLeft())
        from = child.Parent()->Place().GetRect().width - from - length;
    constexpr Vec2 upperLeft{0, 1};
    if (place.AnchorMin() != upperLeft || place.AnchorMax() != upperLeft) {
        // Read before the anchors change, and then set again, so that the axis not being placed
        // keeps its length.
        const Vec2 size = place.GetRect().Size();
        place.SetAnchors(upperLeft, upperLeft);
        place.SetSizeDelta(size);
    }
    Vec2 min = place.OffsetMin(), max = place.OffsetMax();
    // Vertical distances count down from the top edge, so their offsets are negative: from 10 with
    // length 30 gives min -40 and max -10.
    Part(min, axis) = axis == Axis::Horizontal ? from : -from - length;
    Part(max, axis) = axis == Axis::Horizontal ? from + length : -from;
    if (min != place.OffsetMin() || max != place.OffsetMax()) place.SetOffsets(min, max);
}

void LayoutPass::Measure(LayoutGroup& group, Axis axis) {
    const int i = static_cast<int>(axis);
    // Mark clears this, so a group that is asked repeatedly in one pass measures its children once
    // per axis.
    if (group.known_[i]) return;
    group.measured_[i] = group.MeasureChildren(axis);
    group.known_[i] = true;
}

void LayoutPass::Place(SceneObject& object, Axis axis) {
    if (FitOf(object, axis) != ContentFitter::Fit::Free) {
        // A child that a group places gets its size from that group; its own fitter must not set
        // it as well.
        const LayoutGroup* above = object.Parent() && TakesPart(object) ? GroupOf(*object.Parent()) : nullptr;
        Vec2 size = object.Place().GetRect().Size();
        const float length = LengthOf(object, axis);
        if (!above && length != Part(size, axis)) {
            Part(size, axis) = length;
            object.Place().SetSize(size);
        }
    }
    LayoutGroup* group = GroupOf(object);
    // The way down ends at a group that isn't dirty, so unchanged branches cost nothing.
    if (!group || !group->dirty_) return;
    // Lets Resized see that a child's new size comes from this group and not from outside.
    group->placing_ = true;
    group->PlaceChildren(axis);
    group->placing_ = false;
    // The group stays dirty after the widths, or the second pass would turn back at the check
    // above. Its height, if already measured, is dropped because it may rest on old widths.
    if (axis == Axis::Horizontal)
        group->known_[static_cast<int>(Axis::Vertical)] = false;  // heights follow from widths
    else
        group->dirty_ = false;
    for (std::size_t i = 0; i < object.ChildCount(); i++)
        if (TakesPart(object.Child(i))) Place(object.Child(i), axis);
}

void LayoutPass::Run(SceneObject& object) {
    runs++;
    Place(object, Axis::Horizontal);
    Place(object, Axis::Vertical);
}

void LayoutPass::MarkAll(SceneObject& object) {
    if (GroupOf(object) || object.Get<ContentFitter>()) Layout::MarkDirty(object);
    for (std::size_t i = 0; i < object.ChildCount(); i++) MarkAll(object.Child(i));
}

void LayoutPass::Mark(LayoutGroup& group) {
    group.dirty_ = true;
    group.known_[0] = group.known_[1] = false;
}

// While the parent is placing, marking is enough, as Place goes down to this group right
// afterwards. MarkDirty would mark the parent too and queue another round.
void LayoutPass::Resized(LayoutGroup& group) {
    const SceneObject* above = group.Object().Parent();
    const LayoutGroup* placer = above ? GroupOf(*above) : nullptr;
    if (placer && placer->placing_ && TakesPart(group.Object()))
        Mark(group);  // it is placed later in this pass
    else
        Layout::MarkDirty(group.Object());
}

void Layout::MarkDirty(SceneObject& object) {
    SceneObject* first = &object;
    if (LayoutGroup* group = LayoutPass::GroupOf(object)) LayoutPass::Mark(*group);
    // For a row inside a list inside a plain panel, row and list are marked and the list is
    // queued. The climb also ends at an object that takes no part, since its size doesn't matter
    // to the group above.
    for (SceneObject* above = object.Parent(); above; above = above->Parent()) {
        LayoutGroup* group = LayoutPass::GroupOf(*above);
        if (!group || !LayoutPass::TakesPart(*first)) break;
        LayoutPass::Mark(*group);
        first = above;
    }
    if (first == &object && !LayoutPass::GroupOf(object) && !object.Get<ContentFitter>()) return;  // no group places it
    if (std::ranges::none_of(waitingLayouts, [&](const Ref<SceneObject>& one) { return one == first; }))
        waitingLayouts.push_back(first);
}

// MarkDirty covers the groups above and MarkAll those below, whether they had changed or not.
void Layout::Rebuild(SceneObject& object) {
    MarkDirty(object);
    LayoutPass::MarkAll(object);
    for (int round = 0; round < mostRounds; round++) {
        std::vector<Ref<SceneObject>> mine;
        std::erase_if(waitingLayouts, [&](const Ref<SceneObject>& one) {
            if (!one) return true;
            // Takes entries below the object and also above it, since their layout decides its
            // size; other branches wait for Step.
            if (!one->IsAtOrBelow(object) && !object.IsAtOrBelow(*one)) return false;
            mine.push_back(one);
            return true;
        });
        if (mine.empty()) return;
        for (const Ref<SceneObject>& one : mine)
            if (one) LayoutPass::Run(*one);
    }
}

LayoutSize Layout::Measure(SceneObject& object, Axis axis) {
    return LayoutPass::SizeOf(object, axis);
}

// For a LayoutSource the height belongs to the width it has now, not to the preferred width
// returned beside it.
Vec2 Layout::PreferredSize(SceneObject& object) {
    return {Measure(object, Axis::Horizontal).preferred, Measure(object, Axis::Vertical).preferred};
}

void Layout::Step() {
    Canvas::FitAll();
    static std::vector<Ref<SceneObject>> due;  // static to reuse its memory
    // What is still waiting after the last round stays in the list for the next frame.
    for (int round = 0; round < mostRounds && !waitingLayouts.empty(); round++) {
        // Runs on a copy, because layouts that are marked meanwhile are added to waitingLayouts
        // and would disturb the loop.
        due.assign(waitingLayouts.begin(), waitingLayouts.end());
        waitingLayouts.clear();
        // An earlier run may have destroyed or switched off a later entry. An inactive one leaves
        // the list without a layout, and its groups stay dirty.
        for (const Ref<SceneObject>& one : due)
            if (one && one->IsActive()) LayoutPass::Run(*one);
        due.clear();
    }
}

void Layout::Reset() {
    waitingLayouts.clear();
}

}  // namespace Corvane
