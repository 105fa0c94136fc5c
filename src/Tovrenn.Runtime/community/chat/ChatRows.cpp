// The rows of ClanChat: adding, changing and removing them, and tracking which the player has seen.

#include <algorithm>

#include "Corvane.Runtime/ui/behaviours/AudioController.h"
#include "Tovrenn.Runtime/community/chat/ClanChat.h"

namespace Korrund {

// Gives rows_.end() for an unknown id. Inserting or removing rows makes the result stale, so
// search again afterwards.
ClanChat::RowAt ClanChat::RowOf(const std::string& id) {
    return std::ranges::find(rows_, id, &Row::id);
}

ClanChat::RowAt ClanChat::NewLine() {
    return std::ranges::find(rows_, Row::NewLine, &Row::kind);
}

void ClanChat::Row::SetY(int top) {
    Transform& place = widget->Object().Place();
    place.SetAnchoredPosition({place.AnchoredPosition().x, static_cast<float>(y = top)});
}

void ClanChat::Insert(Row row, End end) {
    SceneObject& object = row.widget->Object();
    row.height = row.widget->ComputePreferedHeight();
    // Heights grow upwards and y is a row's top edge. With MaxPos() at 0, a spacing of 10 and a
    // row 50 high, the new top is 60 and the bottom 10, which leaves the gap.
    row.SetY(rows_.empty() ? 0 : end == End::Top ? MaxPos() + row.height + SPACING : MinPos() - SPACING);
    object.SetSiblingIndex(end == End::Top ? 0 : chatTransform->ChildCount() - 1);
    rows_.insert(end == End::Top ? rows_.begin() : rows_.end(), std::move(row));
}

// The visible rows keep their place.
void ClanChat::Remove(RowAt row) {
    const int gap = row->height + SPACING;
    // Measured before anything moves: the row counts as above if its top edge lies over the upper
    // edge of the view.
    const bool wasAbove = TopOf(*row) > Height() / 2;
    if (row->kind == Row::NewLine) hasNewLine_ = false;
    row->widget->PutInPool();
    for (row = rows_.erase(row); row != rows_.end(); ++row) row->SetY(row->y + gap);
    // Lowering the position undoes the shift on screen. For a gap of 50, a row going from -100 to
    // -50 stays put when the position drops by 50. previousPos_ moves along, so the difference
    // between the two is unchanged.
    if (wasAbove) {
        SetPosition(position_ - static_cast<float>(gap));
        previousPos_ -= static_cast<float>(gap);
    }
    if (!draggedBy_) EnsureBounds();
}

// Also removes the lines "New" and date above the row if no other row follows them.
void ClanChat::CleanAndRemove(RowAt row) {
    // Kept as a copy, because each Remove() invalidates the iterator and the row has to be found
    // again.
    const std::string id = row->id;
    if (row + 1 == rows_.end() && row != rows_.begin() && row[-1].kind == Row::NewLine) {
        newMessageIndex_ = -1;
        newMessageBtn->Object().SetActive(false);
        Remove(row - 1);
        row = RowOf(id);
    }
    // Runs after the line "New" is gone, so in the order date, "New", last message, the date is
    // now directly above and goes as well.
    if (row != rows_.begin() && row[-1].kind == Row::Date && (row + 1 == rows_.end() || row[1].kind == Row::Date))
        Remove(row - 1);
    Remove(RowOf(id));
}

void ClanChat::Refill(ClanMessage& message) {
    message.dirty = false;
    const RowAt row = RowOf(message.id);
    if (row == rows_.end()) return;
    // An edit can turn a shared deck or emote into a text, or the reverse, which needs another kind of row.
    SceneObject* prototype = PrototypeFor(message);
    if (prototype && prototype != row->prototype) {
        row->widget->PutInPool();
        row->widget = &Take(*prototype);
        row->prototype = prototype;
        // Without the reset, CheckCull() could find the state unchanged and never tell the new
        // widget about it.
        row->culled.reset();
    }
    if (prototype && row->widget->SetMessageData(message, *this)) {
        // Both are read before the height changes. Unlike in Remove(), the whole row must be above
        // the view here.
        const bool follows = IsMaxScrolled(), wasAbove = TopOf(*row) - static_cast<float>(row->height) > Height() / 2;
        const int before = std::exchange(row->height, row->widget->ComputePreferedHeight());
        const int growth = row->height - before;
        row->SetY(row->y);
        if (growth != 0) {
            for (RowAt below = row + 1; below != rows_.end(); ++below) below->SetY(below->y - growth);
            // The rows below have moved down by the growth, and raising the position by the same
            // amount holds them in place. At the end of the list, the row thus grows upwards.
            if (follows || wasAbove) {
                SetPosition(position_ + static_cast<float>(growth));
                previousPos_ += static_cast<float>(growth);
            }
            if (!draggedBy_) EnsureBounds();
        }
    } else {
        CleanAndRemove(row);
    }
    CheckCull();
}

void ClanChat::UpdateDirtyMessages() {
    for (int index = startIndex_; index < endIndex_; index++)
        if (Message(index).dirty) Refill(messages_[static_cast<std::size_t>(index)]);
}

void ClanChat::OnLanguageChanged() {
    // Messages outside the current range keep the mark, as UpdateDirtyMessages() refills just
    // those from startIndex_ up to endIndex_.
    for (ClanMessage& message : messages_) message.dirty = true;
    if (IsActive()) UpdateDirtyMessages();
    NameDays();
}

void ClanChat::NameDays() {
    for (const Row& row : rows_) {
        if (row.kind != Row::Date) continue;
        // Date rows have no message of their own, so a temporary one carries the time.
        ClanMessage first;
        first.time = row.time;
        row.widget->SetMessageData(first, *this);
    }
}

// --- visible and unread messages

void ClanChat::CheckCull() {
    if (needInit_) return;
    // The view's edges in the list's coordinates: a height of 800 and a position of 100 give 300
    // and -500. A row 40 high with its top at 350 ends at 310 and is culled.
    const float above = Height() / 2 - position_, below = -Height() / 2 - position_;
    double newestSeen = 0;
    bool requestMoved = false, isLineCulled = false;
    for (Row& row : rows_) {
        const bool culled = static_cast<float>(row.y - row.height) > above || static_cast<float>(row.y) < below;
        if (row.kind == Row::NewLine) isLineCulled = culled;
        if (row.culled == culled) continue;
        row.culled = culled;
        row.widget->SetCulled(culled);
        requestMoved |= row.isOthersRequest;
        if (!culled && row.kind == Row::Message) newestSeen = std::max(newestSeen, row.time.epoch_time);
    }
    if (newestSeen > LastViewMessageTimestamp) OnSeen(newestSeen);
    if (requestMoved) UpdateDuelRequestVisibility();
    // Done after the loop, because it may remove a row from rows_ and call this method again.
    if (isLineCulled) TryClearNew();
}

void ClanChat::OnSeen(double time) {
    LastViewMessageTimestamp = time;
    onNewMessage(time);
    if (auto* audio = Object().Get<AudioController>(); audio && onNewMessageSound)
        audio->PlaySound(onNewMessageSound).LetPlayOut();
    if (time >= std::ranges::find_if(messages_.rbegin(), messages_.rend(), IsValid)->time.epoch_time)
        newMessageIndex_ = -1;
}

// Messages are unread if they are newer than all that the player has seen or written.
void ClanChat::CheckNewMessages(bool force) {
    if (newMessageIndex_ >= 0 || LastViewMessageTimestamp <= 0 || (!force && IsMaxScrolled())) return;
    // Going back from the newest message, the index ends on the oldest unread one. With 100 as the
    // last seen time, messages at 90, 110 and 120 give index 1. The player's own message ends the
    // search.
    for (int index = Count() - 1; index >= 0; index--) {
        const ClanMessage& message = Message(index);
        if (message.time.epoch_time <= LastViewMessageTimestamp || (message.author && message.author->isPlayer)) break;
        if (IsValid(message)) newMessageIndex_ = index;
    }
    if (newMessageIndex_ >= 0) newMessageBtn->Object().SetActive(true);
}

void ClanChat::TryClearNew() {
    if (newMessageIndex_ >= 0 || !hasNewLine_) return;
    Remove(NewLine());
    if (IsActive()) CheckCull();
}

// Finds the nearest request on either side of the view. Later finds above replace earlier ones,
// while the first one below ends the loop: with requests at 2, 5 and 9 and rows 6 to 8 in view,
// the results are 5 and 9.
void ClanChat::UpdateDuelRequestVisibility() {
    beforeRequest_ = afterRequest_ = -1;
    for (int index = 0; index < Count() && afterRequest_ < 0 && !needInit_; index++) {
        if (!IsOthersRequest(Message(index))) continue;
        bool isAbove = index < startIndex_;
        if (index >= startIndex_ && index < endIndex_) {
            const RowAt row = RowOf(Message(index).id);
            if (row == rows_.end() || row->culled != true) continue;
            isAbove = TopOf(*row) > 0;
        }
        (isAbove ? beforeRequest_ : afterRequest_) = index;
    }
    previousDuelBtn->Object().SetActive(beforeRequest_ >= 0);
    nextDuelBtn->Object().SetActive(afterRequest_ >= 0);
}

}  // namespace Korrund
