/*
 * Shows a window of ranks from a long list with a few reused objects. A new count or offset only
 * resizes the content and marks the list dirty; LateUpdate then works out which ranks are in view,
 * and MoveWindow reuses, fills or queues rows. A rank stands in rows_ or waits in
 * entriesToUpdate_, never in both, and Fill is the only way into rows_. Created must run first, as
 * it finds the view and makes the pool.
 */
#include "Corvane.Runtime/ui/widgets/PoolableList.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "Engine/Engine.h"
#include "Engine/Layout/LayoutElement.h"
#include "Engine/Layout/ScrollArea.h"
#include "Engine/SceneFile/Element.h"

namespace Corvane {
namespace {

constexpr float secondsBetweenRows = 0.05f;

}  // namespace

void PoolableList::Created() {
    // A view set in the scene is kept; otherwise the nearest scroll area above this object serves.
    for (SceneObject* around = Object().Parent(); around && !view; around = around->Parent())
        if (around->Get<ScrollArea>()) view = around;
    if (widgetTemplate) pool_ = std::make_unique<SimplePool<SimplePoolableObject>>(*widgetTemplate, 0, list.Get());
}

void PoolableList::SetEntryCount(int count) {
    count_ = std::min(count, maxEntries);
    Refresh();
}

void PoolableList::UpdateEntries(int count) {
    // The limited count is compared: with maxEntries at 100, going from 120 to 150 entries keeps
    // the rows. Ranks still waiting need no call here, as they are filled when their turn comes.
    if (std::min(count, maxEntries) != count_) return SetEntryCount(count);
    for (const Row& row : rows_)
        if (row.widget && row.rank < count_) OnInitEntry(*row.widget, row.rank);
}

void PoolableList::SetOffset(Vec3 offset) {
    offset_ = offset;
    Refresh();
}

void PoolableList::Refresh() {
    dirty_ = true;
    if (!list) return;
    if (auto* element = list->Get<LayoutElement>()) {
        // Reserves one row more than there are: 3 rows of 132 ask for 528.
        element->min.y = element->preferred.y = cellSize * static_cast<float>(count_ + 1);
        element->Refresh();
        return;
    }
    const float height = cellSize * static_cast<float>(count_) - offset_.y + marginTop + marginBottom;
    list->Place().SetSize({list->Place().GetRect().width, height});
    auto* room = fitsRows && count_ > 0 ? Object().GetInParents<LayoutElement>() : nullptr;
    // An unchanged height is not set again, which spares a new layout.
    if (!room || room->preferred.y == height) return;
    room->preferred.y = height;
    room->Refresh();
}

Vec3 PoolableList::GetPositionForRank(int rank) const {
    // Rows are placed by their middle, downwards from the list's pivot: with cells of 132 and
    // neither margin nor offset, rank 0 is at -66 and rank 1 at -198.
    return {offset_.x, -(static_cast<float>(rank) + 0.5f) * cellSize - marginTop + offset_.y, offset_.z};
}

const SceneObject& PoolableList::GetBoundsRect() const {
    return boundsRect ? *boundsRect : view ? *view : *list;
}

void PoolableList::LateUpdate() {
    if (!list || !view || cellSize <= 0) return;
    const Rect seen = view->Place().GetRect();
    // A height of 500 holds 3.8 rows of 132, rounded up to 4; one more is needed because a
    // scrolled view can cut a row at both ends.
    const int visible = static_cast<int>(std::ceil(seen.height / cellSize)) + 1;
    if (std::exchange(visible_, visible) != visible) dirty_ = true;
    const float scrolled = view->Place().ToLocal(list->Place().Position()).y - seen.Top();
    // Scrolled by 300 without margin or offset, rows of 132 start at rank 2. The clamp holds when
    // the list is pulled beyond its ends.
    const int first =
        std::clamp(static_cast<int>(std::floor((scrolled + offset_.y - marginTop) / cellSize)), 0, count_);
    const int end = std::min(first + visible, count_);
    if (dirty_ || first != first_ || end != end_) MoveWindow(first, end);

    updateTimer_ += Clock::DeltaTime();
    // At most one waiting rank appears per frame. The timer also runs while none waits, so after a
    // pause the first comes at once.
    if (updateTimer_ <= secondsBetweenRows || entriesToUpdate_.empty()) return;
    const int rank = entriesToUpdate_.front();
    entriesToUpdate_.pop_front();
    Fill(rank, nullptr);
    updateTimer_ = 0;
}

void PoolableList::MoveWindow(int first, int end) {
    first_ = first;
    end_ = end;
    const auto isOutside = [&](int rank) { return rank < first || rank >= end; };
    // After a change any row may be out of date, so all objects go back to the pool and the window
    // is built anew.
    if (std::exchange(dirty_, false)) {
        entriesToUpdate_.clear();
        for (const Row& row : rows_)
            if (row.widget) row.widget->PutInPool();
        rows_.clear();
    }
    // Ranks that were scrolled away before their turn are dropped.
    std::erase_if(entriesToUpdate_, isOutside);
    // Takes the object of a row that has left the window, if there is one, and removes the row.
    const auto takeLeaving = [&]() -> std::optional<Ref<SimplePoolableObject>> {
        const auto row = std::ranges::find_if(rows_, isOutside, &Row::rank);
        if (row == rows_.end()) return std::nullopt;
        const Ref<SimplePoolableObject> widget = row->widget;
        rows_.erase(row);
        return widget;
    };
    for (int rank = first; rank < end; rank++) {
        if (FindRow(rank) || std::ranges::find(entriesToUpdate_, rank) != entriesToUpdate_.end()) continue;
        // An object that has just left is reused at once, even with animatedUpdate; only ranks
        // that find none have to wait.
        if (const auto leaving = takeLeaving()) {
            Fill(rank, leaving->Get());
        } else if (animatedUpdate) {
            entriesToUpdate_.push_back(rank);
        } else {
            Fill(rank, nullptr);
        }
    }
    // When the window has shrunk, more rows leave than enter, and the rest go to the pool.
    while (const auto leaving = takeLeaving())
        if (*leaving) (*leaving)->PutInPool();
}

PoolableList::Row* PoolableList::FindRow(int rank) {
    const auto found = std::ranges::find(rows_, rank, &Row::rank);
    return found == rows_.end() ? nullptr : &*found;
}

void PoolableList::UpdateDataAtRank(int rank) {
    if (rank < 0 || rank >= count_) return;
    // Holds the object beyond the removal of its row. Fill adds a new row for the rank, so the old
    // one must go first, or the rank would stand there twice.
    Ref<SimplePoolableObject> shown;
    if (const Row* row = FindRow(rank)) shown = row->widget;
    std::erase_if(rows_, [&](const Row& row) { return row.rank == rank; });
    std::erase(entriesToUpdate_, rank);
    Fill(rank, shown.Get());
}

// Places the object before OnInitEntry, so code that fills the row finds it in position. Without
// an object the rank simply gets no row.
void PoolableList::Fill(int rank, SimplePoolableObject* leaving) {
    SimplePoolableObject* widget = TakeWidget(rank, leaving);
    if (!widget) return;
    rows_.push_back({rank, widget});
    Transform& place = widget->Object().Place();
    // Placed relative to the list's pivot, a row stays in its place when the list grows.
    const float pivot = list->Place().Pivot().y;
    if (place.HasRect() && (place.AnchorMin().y != pivot || place.AnchorMax().y != pivot))
        place.SetAnchors({place.AnchorMin().x, pivot}, {place.AnchorMax().x, pivot});
    place.SetLocalPosition(GetPositionForRank(rank));
    OnInitEntry(*widget, rank);
}

SimplePoolableObject* PoolableList::TakeWidget(int, SimplePoolableObject* leaving) {
    // Without a template there is no pool, and the result may be null.
    return leaving ? leaving : pool_ ? pool_->Pop() : nullptr;
}

void PoolableList::OnInitEntry(SimplePoolableObject& widget, int rank) {
    if (initializeDelegate) initializeDelegate(widget, rank);
}

void PoolableList::CenterToWorldPoint(Vec3 point) {
    auto* area = Object().Get<ScrollArea>();
    if (!area || !area->content) return;
    const Transform& content = area->content->Place();
    const SceneObject& seen = area->viewport ? *area->viewport : Object();
    const float height = seen.Place().GetRect().height, scrollable = content.GetRect().height - height;
    float position = 0;
    if (scrollable > 0) {
        // With a view of 400 and content of 1000, a point 500 below the top gives 1 - (500 - 200)
        // / 600 = 0.5. Points too near an end to be centred are clamped to 1 at the top or 0 at
        // the bottom.
        const float below = std::abs(content.GetRect().Top() - content.ToLocal(point).y);
        position = std::clamp(1 - (below - height / 2) / scrollable, 0.0f, 1.0f);
    }
    area->SetNormalizedPosition({area->NormalizedPosition().x, position});
}

ELEMENT(PoolableList)
    .Value("cellSize", &PoolableList::cellSize)
    .Value("maxEntries", &PoolableList::maxEntries)
    .Value("animatedUpdate", &PoolableList::animatedUpdate)
    .Value("marginTop", &PoolableList::marginTop)
    .Value("marginBottom", &PoolableList::marginBottom)
    .Value("fitsRows", &PoolableList::fitsRows);

}  // namespace Corvane
