/*
 * Hides elements of a vertical scroll area while they are outside its viewport. Each element
 * converts its place into a range of scroll positions, so that scrolling costs only one comparison
 * for each. The culler passes on the position when it scrolls or the content's rectangle changes.
 * Ranges are measured again only when the content's rectangle, the element's position or its dirty
 * mark calls for it.
 */
#include "Corvane.Runtime/ui/culling/ScrollRectCulling.h"

#include <cmath>

#include "Engine/Layout/ScrollArea.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {

void ScrollRectCuller::Created() {
    scrollRect_ = Object().Get<ScrollArea>();
    if (!scrollRect_) return;
    scrolling_ = scrollRect_->onValueChanged.Connect([this](Vec2 position) { OnScroll(position); });
    if (const SceneObject* content = ContentTransform()) contentRect_ = content->Place().GetRect();
}

void ScrollRectCuller::Enabled() {
    Culler::Enabled();
    MarkDirty();
}

SceneObject* ScrollRectCuller::ContentTransform() const {
    return scrollRect_ ? scrollRect_->content.Get() : nullptr;
}

void ScrollRectCuller::LateUpdate() {
    const SceneObject* content = ContentTransform();
    if (!content || disabled_) return;
    // A new content rectangle changes which scroll position belongs to which place, so all ranges
    // must be measured again even though nobody scrolled.
    if (content->Place().GetRect() != contentRect_) dirtyRect_ = true;
    if (dirtyRect_) OnScroll(scrollRect_->NormalizedPosition());
}

void ScrollRectCuller::OnScroll(Vec2 position) {
    // Only the vertical position counts; x stays 0, which lies within every culling range.
    const Vec2 now{0, position.y};
    if (now == scrollPosition_ && !dirtyRect_ && !forceRefresh_) return;
    scrollPosition_ = now;
    if (const SceneObject* content = dirtyRect_ ? ContentTransform() : nullptr)
        contentRect_ = content->Place().GetRect();
    for (std::size_t i = 0; i < cullables_.size(); i++)
        if (auto* cullable = dynamic_cast<ScrollRectCullable*>(cullables_[i].Get()))
            cullable->CheckCulling(now, dirtyRect_);
    dirtyRect_ = false;
}

void ScrollRectCuller::MarkCullableAsDirty() {
    for (const Ref<ICullable>& one : cullables_)
        if (auto* cullable = dynamic_cast<ScrollRectCullable*>(one.Get())) cullable->MarkClipRectDirty();
}

void ScrollRectCuller::DisableCulling() {
    if (disabled_) return;
    // Shows everything before the connection ends, because no later scrolling would bring hidden
    // elements back.
    ForceCull(false);
    scrolling_.End();
    disabled_ = true;
}

void ScrollRectCuller::EnableCulling() {
    if (!disabled_ || !scrollRect_) return;
    scrolling_ = scrollRect_->onValueChanged.Connect([this](Vec2 position) { OnScroll(position); });
    // Elements and content may have moved while culling was off, so this pass measures again.
    dirtyRect_ = true;
    OnScroll(scrollRect_->NormalizedPosition());
    disabled_ = false;
}

void ScrollRectCuller::ForceRefresh() {
    if (!scrollRect_) return;
    // Lets the pass run at an unchanged position, but doesn't make the elements measure again as
    // dirtyRect_ does.
    forceRefresh_ = true;
    OnScroll(scrollRect_->NormalizedPosition());
    forceRefresh_ = false;
}

// The range of scroll positions at which any part of it overlaps the viewport.
void ScrollRectCullable::UpdateMinMax(const ScrollRectCuller& culler) {
    const Transform &content = culler.ContentTransform()->Place(), &own = Object().Place();
    const Rect area = own.GetRect(), all = content.GetRect();
    // Two opposite corners go through world coordinates into those of the content, so scaled or
    // nested elements are measured correctly; the order of the results doesn't matter.
    const float low = content.ToLocal(own.ToWorld({area.x, area.y, 0})).y;
    const float high = content.ToLocal(own.ToWorld({area.Right(), area.Top(), 0})).y;
    const float centre = (low + high) / 2, half = std::abs(high - low) / 2;
    const float view = culler.Object().Place().GetRect().height, hidden = all.height - view;
    // Content from 0 to 1000 with a view of 200 leaves 800 hidden. An element from 400 to 500 then
    // gets (450 - 50 - 200) / 800 = 0.25 as its start and 300 / 800 = 0.375 as its height, so it
    // shows from 0.25 to 0.625. If everything fits, the range covers all positions from 0 to 1.
    cullingRect_ = hidden > 0 ? Rect{0, (centre - half - all.y - view) / hidden, 1, (2 * half + view) / hidden}
                              : Rect{-1, -1, 3, 3};
}

void ScrollRectCullable::CheckCulling(Vec2 position, bool forceRefresh) {
    const auto* culler = dynamic_cast<ScrollRectCuller*>(CurrentCuller());
    if (!culler || !culler->ContentTransform()) return;
    // A layout can move the element without marking it, so its local position is compared too.
    if (forceRefresh || rectDirty_ || Object().Place().LocalPosition() != measuredAt_) {
        measuredAt_ = Object().Place().LocalPosition();
        UpdateMinMax(*culler);
        rectDirty_ = false;
    }
    Cull(!cullingRect_.Contains(position), false);
}

void ScrollRectCullable::MakeDirty() {
    Cullable::MakeDirty();
    rectDirty_ = true;
}

void ScrollRectCullable::ParentChanged() {
    Cullable::ParentChanged();
    rectDirty_ = true;
}

void ScrollRectCullable::LateUpdate() {
    // A hidden element whose range is out of date would otherwise stay hidden until the next
    // scroll; a visible one can wait for it.
    if (!rectDirty_ || !IsCulled()) return;
    if (const auto* culler = dynamic_cast<ScrollRectCuller*>(CurrentCuller()))
        CheckCulling(culler->ScrollPosition(), false);
}

ELEMENT(ScrollRectCullable).Like("Cullable");
ELEMENT(ScrollRectCuller);

}  // namespace Corvane
