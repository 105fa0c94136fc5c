// The scrolling of ClanChat: dragging, inertia, and automatic scrolling to a message.

#include <algorithm>
#include <cmath>

#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/Input/Pointers.h"
#include "Engine/ScreenPoint.h"
#include "Tovrenn.Runtime/community/chat/ClanChat.h"

namespace Korrund {
namespace {

constexpr float fastest = 5, slowest = 0.1f;  // in viewport heights per second, for automatic scrolling

// The visible part of a movement beyond the end. It grows more and more slowly, up to `length`.
float RubberDelta(float over, float length) {
    // Starts at 0.55 of the movement and flattens: with a length of 500, 100 beyond the end shows
    // as about 50, and 1000 as about 262.
    return (1 - 1 / (over * 0.55f / length + 1)) * length;
}

}  // namespace

float ClanChat::Height() const {
    return viewport->Place().GetRect().height;
}

ClanChat::Limits ClanChat::GetScrollLimits() const {
    // Here the first row's top lies TOP_SPACING below the viewport's upper edge: with a height of
    // 1000 and MaxPos 0, the limit is 500 - 200 = 300.
    const float top = Height() / 2 - static_cast<float>(MaxPos() + TOP_SPACING);
    // Content that leaves the viewport partly empty is pinned to the top, as the formula below
    // could put the bottom limit under the top one.
    if (Height() > Length() + TOP_SPACING + BOTTOM_SPACING) return {top, top};
    return {top, static_cast<float>(BOTTOM_SPACING + offsetBottomLimit_ - MinPos()) - Height() / 2};
}

void ClanChat::SetPosition(float position) {
    chatTransform->Place().SetAnchoredPosition({0, position_ = position});
}

void ClanChat::EnsureBounds() {
    const Limits limits = GetScrollLimits();
    SetPosition(std::max(limits.top, std::min(position_, limits.bottom)));
}

void ClanChat::MoveTo(float position) {
    if (position == position_) return;
    SetPosition(position);
    CheckCull();
    if (newMessageBtn->Object().IsActiveSelf() && HasReachNewMessages()) newMessageBtn->Object().SetActive(false);
}

// Beyond an end, the content follows the finger less and less. Without a finger, each call moves it back by a part of
// the distance.
void ClanChat::OffsetPosition(float way) {
    const Limits limits = GetScrollLimits();
    float target = position_ + way;
    const float over = std::max(target - limits.bottom, limits.top - target);
    // In a viewport of 1000, dragging 100 past a limit moves the content about 50. Without a
    // finger, an overshoot of 100 shrinks to about 48 in a call, and one under 0.5 lands on the
    // limit.
    if (over > 0 && draggedBy_)
        target = position_ + way * RubberDelta(over, Height() / 2) / over;
    else if (over > 0)
        target += (over < 0.5f ? over : RubberDelta(over, Height())) * (target > limits.bottom ? -1.0f : 1.0f);
    MoveTo(target);
    UpdateScrollbar();
}

void ClanChat::UpdateScrollbar() {
    const Limits limits = GetScrollLimits();
    if (Height() >= Length()) return scrollbar->Show(0, 1);
    scrollbar->Show(std::clamp((position_ - limits.bottom) / (limits.top - limits.bottom), 0.0f, 1.0f),
                    Height() / Length());
}

// Dropping the pointer makes OnDrag ignore the rest of a gesture that is still going on.
void ClanChat::StopDragging() {
    velocity_ = 0;
    previousPos_ = position_;
    draggedBy_.reset();
}

void ClanChat::SetAtCurrentBottom() {
    StopDragging();
    // From one past the limit, OffsetPosition pulls back about 0.55, so the list rests within the
    // tolerance of IsMaxScrolled.
    OffsetPosition(GetScrollLimits().bottom - position_ + 1);
}

// --- automatic scrolling

void ClanChat::ScrollToLastMessage() {
    // This reaches the end of the rows built so far. The flag lets LateUpdate go on while Update
    // adds newer ones.
    SetAtCurrentBottom();
    scrollToLastMessage_ = true;
}

void ClanChat::ScrollToMessage(int index) {
    StopDragging();
    scrollToMessageIndex_ = index;
}

void ClanChat::ScrollBy(float shareOfAllRows) {
    OffsetPosition(shareOfAllRows * Length());
}

void ClanChat::SetBottomOffset(int offset) {
    offsetBottomLimit_ = offset;
    OffsetPosition(0);
}

void ClanChat::ScrollToNewMessages(bool instant) {
    if (instant && endIndex_ < newMessageIndex_) SetAtCurrentBottom();
    StopDragging();
    newMessageBtn->Object().SetActive(false);
    scrollToNewMessage_ = true;
}

bool ClanChat::HasReachNewMessages() {
    // The line counts as reached at the viewport's middle. Too few messages may follow it to get
    // there, so the end of the list counts as well.
    if (hasNewLine_ ? endIndex_ >= newMessageIndex_ && TopOf(*NewLine()) >= 0 : newMessageIndex_ < 0) return true;
    return IsMaxScrolled() && endIndex_ >= Count();
}

// Scrolls until the message is in the middle, or as near as the end of the list allows.
void ClanChat::SeekMessage(float stride) {
    const int index = scrollToMessageIndex_;
    // The place of a row that is not built is unknown, so the list runs at full speed while Update
    // extends the range.
    if (index < Count() && (index < startIndex_ || index >= endIndex_))
        return OffsetPosition((index < startIndex_ ? -fastest : fastest) * stride);
    const RowAt row = index < Count() ? RowOf(Message(index).id) : rows_.end();
    // Slows down near the target: half a viewport below the middle gives 0.5 / 2 * 5 = 1.25
    // heights a second. A message without a row gives 0, which ends the search.
    const float speed = row == rows_.end() ? 0 : std::clamp(-TopOf(*row) / Height() / 2, -1.0f, 1.0f) * fastest;
    OffsetPosition(speed * stride);
    const bool isAtEnd =
        speed > 0 ? IsMaxScrolled() && endIndex_ == Count() : position_ <= GetScrollLimits().top && startIndex_ == 0;
    if (std::abs(speed) < slowest || isAtEnd) scrollToMessageIndex_ = -1;
}

void ClanChat::SeekNewMessages(float stride) {
    scrollToNewMessage_ = !HasReachNewMessages();
    if (!scrollToNewMessage_) return;
    const float speed = hasNewLine_ ? -TopOf(*NewLine()) / Height() / 2 * fastest : fastest;
    OffsetPosition(std::clamp(speed, slowest, fastest) * stride);
}

void ClanChat::LateUpdate() {
    const float seconds = Clock::RealDeltaTime(), stride = seconds * Height();
    // Init has to place the rows first, and the speed below is divided by the time.
    if (needInit_ || seconds <= 0) return;
    // Another object got the drag's end.
    if (draggedBy_ && !Pointers::IsPressed(*draggedBy_)) draggedBy_.reset();
    if (draggedBy_) {
        scrollToLastMessage_ = scrollToNewMessage_ = false;
        scrollToMessageIndex_ = -1;
        // Smooths the finger's speed: a frame of 0.02 s takes over a fifth of the difference, one
        // of 0.1 s or more all of it.
        velocity_ += std::min(seconds * 10, 1.0f) * ((position_ - previousPos_) / seconds - velocity_);
    } else if (scrollToMessageIndex_ >= 0) {
        SeekMessage(stride);
    } else if (scrollToNewMessage_) {
        SeekNewMessages(stride);
    } else if (scrollToLastMessage_) {
        scrollToLastMessage_ = endIndex_ < Count() || !IsMaxScrolled();
        if (scrollToLastMessage_) OffsetPosition(fastest * stride);
    } else {
        velocity_ *= std::pow(decelerationRate, seconds);
        if (std::abs(velocity_) < 1) velocity_ = 0;
        // Needed at speed 0, too: this call draws an overshoot back to its limit and refreshes the
        // scrollbar.
        OffsetPosition(velocity_ * seconds);
    }
    previousPos_ = position_;
}

// --- pointers

void ClanChat::OnPossibleDrag(PointerEvent&) {
    velocity_ = 0;  // a touch stops the movement
}

void ClanChat::OnBeginDrag(PointerEvent& event) {
    if (CanvasGroup::Of(Object()).interactable) draggedBy_ = event.pointer;
}

void ClanChat::OnDrag(PointerEvent& event) {
    if (draggedBy_ != event.pointer) return;
    const auto inViewport = [&](Vec2 point) {
        return ScreenToElement(viewport->Place(), point, event.pressHit.camera.Get());
    };
    // Both points are converted before subtracting, so the way is in the viewport's units.
    const auto from = inViewport(event.position - event.delta), to = inViewport(event.position);
    if (from && to) OffsetPosition(to->y - from->y);
}

void ClanChat::OnEndDrag(PointerEvent& event) {
    if (draggedBy_ == event.pointer) draggedBy_.reset();
}

void ClanChat::OnScroll(PointerEvent& event) {
    const float seconds = Clock::RealDeltaTime();
    // The inertia step multiplies by the frame time again: a sensitivity of 8 and a wheel step of
    // 1 move the content nearly 8 in a frame of equal length.
    if (seconds > 0 && CanvasGroup::Of(Object()).interactable) velocity_ -= scrollSensitivity * event.wheel.y / seconds;
}

}  // namespace Korrund
