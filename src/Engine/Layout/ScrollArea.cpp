/*
 * Moves a content within a viewport by drag, wheel or code, and lets it coast or swing back after
 * a drag. Drag events place the content from where the finger took hold; meanwhile LateUpdate
 * measures its speed, which Coast uses up once the drag is over. Overshoot holds the rule for the
 * ends, and each move passes through MoveContent, which drops the axes that are switched off.
 * Listeners hear of a new position once a frame, at the end of LateUpdate.
 */
#include "Engine/Layout/ScrollArea.h"

#include <algorithm>
#include <cmath>

#include "Engine/Canvas.h"
#include "Engine/Engine.h"
#include "Engine/Input/Pointers.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/ScreenPoint.h"
#include "Engine/Text/Fonts.h"

namespace Corvane {
namespace {

constexpr float standstill = 1;  // units a second

// A content dragged past its end follows the finger less and less, by the length of the viewport at most.
float Resist(float over, float length) {
    if (length <= 0) return 0;
    // In a viewport of 400, 200 past the end shows as about 86.
    const float way = length * (1 - 1 / (std::abs(over) * 0.55f / length + 1));
    return std::copysign(way, over);
}

// A critically damped spring, solved exactly, so that the result doesn't depend on the frame rate.
void Spring(float& distance, float& velocity, float swing, float seconds) {
    const float pull = 2 / std::max(swing, 0.001f);
    // Both results need the old distance and velocity, so this is computed before either changes.
    const float push = velocity + pull * distance;
    const float fade = std::exp(-pull * seconds);
    distance = (distance + push * seconds) * fade;
    velocity = (velocity - pull * push * seconds) * fade;
}

}  // namespace

const SceneObject& ScrollArea::View() const {
    return viewport ? *viewport : Object();
}

// Needs a content, which callers check first. The local position is relative to the parent, so the
// content must be a direct child of the viewport; rotation isn't considered.
Rect ScrollArea::ContentArea() const {
    const Transform& place = content->Place();
    const Rect own = place.GetRect();
    const Vec3 at = place.LocalPosition(), scale = place.LocalScale();
    return {at.x + own.x * scale.x, at.y + own.y * scale.y, own.width * scale.x, own.height * scale.y};
}

// Returns the correction to add to `way`, so its sign is opposite to the overshoot: a content 30
// too far right gives -30.
Vec2 ScrollArea::Overshoot(Vec2 way) const {
    if (edge == Edge::Free) return {};
    const Rect area = ContentArea(), view = View().Place().GetRect();
    Vec2 back;
    if (horizontal) {  // a content narrower than the viewport stays at the side where reading begins
        const float fromLeft = view.x - (area.x + way.x), fromRight = view.Right() - (area.Right() + way.x);
        if (area.width <= view.width)
            back.x = Fonts::RightToLeft() ? fromRight : fromLeft;
        else
            back.x = std::min(fromLeft, 0.0f) + std::max(fromRight, 0.0f);
    }
    if (vertical) {  // a content lower than the viewport stays at the top
        if (area.Top() + way.y < view.Top() || area.height <= view.height)
            back.y = view.Top() - (area.Top() + way.y);
        else if (area.y + way.y > view.y)
            back.y = view.y - (area.y + way.y);
    }
    return back;
}

void ScrollArea::MoveContent(Vec2 way) {
    if (!horizontal) way.x = 0;
    if (!vertical) way.y = 0;
    content->Place().SetAnchoredPosition(content->Place().AnchoredPosition() + way);
}

Vec2 ScrollArea::NormalizedPosition() const {
    Vec2 position{0, 1};
    if (!content) return position;
    const Rect area = ContentArea(), view = View().Place().GetRect();
    if (area.width > view.width) position.x = (view.x - area.x) / (area.width - view.width);
    // With a viewport of 400 from y = 0 and a content of 1000 from y = -150, this is 150 / 600 =
    // 0.25. During an elastic overshoot the value leaves the range from 0 to 1.
    if (area.height > view.height) position.y = (view.y - area.y) / (area.height - view.height);
    return position;
}

void ScrollArea::SetNormalizedPosition(Vec2 position) {
    if (!content) return;
    const Rect area = ContentArea(), view = View().Place().GetRect();
    const Vec2 hidden{std::max(area.width - view.width, 0.0f), std::max(area.height - view.height, 0.0f)};
    const Vec2 now = NormalizedPosition();
    // The content moves against the position: from 1 to 0.25 with 600 hidden, it rises by 450. An
    // axis with nothing hidden stays put.
    MoveContent((now - position) * hidden);
    velocity_ = {};
}

void ScrollArea::OnPossibleDrag(PointerEvent&) {
    velocity_ = {};  // a touch stops it
}

void ScrollArea::OnBeginDrag(PointerEvent& event) {
    if (!content || !CanvasGroup::Of(Object()).interactable) return;
    const std::optional<Vec2> point = ScreenToElement(View().Place(), event.position, event.pressHit.camera.Get());
    if (!point) return;
    // Measured in the viewport, which stays still while the content moves under the finger.
    grabbed_ = *point;
    start_ = content->Place().AnchoredPosition();
    pointer_ = event.pointer;
    dragging_ = true;
}

void ScrollArea::OnDrag(PointerEvent& event) {
    if (!dragging_ || event.pointer != pointer_ || !content) return;
    const std::optional<Vec2> point = ScreenToElement(View().Place(), event.position, event.pressHit.camera.Get());
    if (!point) return;
    // Starts from the beginning of the drag, not from the last event, so that the resistance isn't
    // applied again to a way already shortened.
    Vec2 way = start_ + (*point - grabbed_) - content->Place().AnchoredPosition();
    const Vec2 back = Overshoot(way), view = View().Place().GetRect().Size();
    way += back;
    // `way` now ends exactly at the edge. Subtracting the resisted part, whose sign is that of
    // `back`, lets the content out again by that much.
    if (edge == Edge::Elastic) way -= {Resist(back.x, view.x), Resist(back.y, view.y)};
    MoveContent(way);
}

void ScrollArea::OnEndDrag(PointerEvent& event) {
    if (event.pointer == pointer_) dragging_ = false;
}

void ScrollArea::OnScroll(PointerEvent& event) {
    if (!content || !CanvasGroup::Of(Object()).interactable) return;
    Vec2 way{-event.wheel.x * scrollSensitivity, -event.wheel.y * scrollSensitivity};
    // An ordinary wheel also moves an area that only scrolls sideways.
    if (horizontal && !vertical && way.x == 0) way.x = -way.y;
    velocity_ = {};
    // The correction is added in full, so the wheel stops at the ends even where a drag would
    // stretch past them.
    MoveContent(way + Overshoot(way));
}

void ScrollArea::Enabled() {
    if (content) last_ = content->Place().AnchoredPosition();
}

void ScrollArea::Disabled() {
    dragging_ = false;
    velocity_ = {};
}

void ScrollArea::Coast(float seconds) {
    Vec2 back = Overshoot({});
    if (std::abs(back.x) < 0.01f) back.x = 0;  // a rounding error, not an overshoot
    if (std::abs(back.y) < 0.01f) back.y = 0;
    if (back == Vec2() && velocity_ == Vec2()) return;
    Vec2 way;
    const auto move = [&](float& along, float& speed, float over) {
        if (over != 0 && edge == Edge::Elastic) {
            // 40 past the end means over = -40 and distance = 40. If the spring shortens that to
            // 30, the content moves by 30 - 40 = -10.
            float distance = -over;
            Spring(distance, speed, elasticity, seconds);
            // With distance 0 the move equals `over`, which lands the content exactly on its end.
            if (std::abs(distance) < 0.5f && std::abs(speed) < standstill * 10) distance = speed = 0;
            along = distance + over;
        } else {
            // The power makes the slowdown independent of the frame rate: at a rate of 0.135,
            // about 0.37 of the speed is left after half a second.
            speed *= inertia ? std::pow(decelerationRate, seconds) : 0;
            if (std::abs(speed) < standstill) speed = 0;
            along = speed * seconds;
        }
    };
    move(way.x, velocity_.x, back.x);
    move(way.y, velocity_.y, back.y);
    if (edge == Edge::Clamped) {
        // Cuts the planned move at the end and stops only the axis that ran into it.
        const Vec2 over = Overshoot(way);
        way += over;
        if (over.x != 0) velocity_.x = 0;
        if (over.y != 0) velocity_.y = 0;
    }
    MoveContent(way);
}

void ScrollArea::LateUpdate() {
    if (!content) return;
    const float seconds = Clock::RealDeltaTime();
    // another component has received the end of the drag
    if (dragging_ && !Pointers::IsPressed(pointer_)) dragging_ = false;
    if (!dragging_) {
        Coast(seconds);
    } else if (inertia && seconds > 0) {
        const Vec2 speed = (content->Place().AnchoredPosition() - last_) / seconds;
        // Smooths the measured speed: a frame of 0.02 seconds takes over a fifth of the
        // difference, one of 0.1 seconds or more all of it.
        velocity_ += (speed - velocity_) * std::min(seconds * 10, 1.0f);
    }
    last_ = content->Place().AnchoredPosition();
    const Vec2 position = NormalizedPosition();
    if (position == told_) return;
    told_ = position;
    onValueChanged(position);
}

ELEMENT(ScrollArea)
    .Value("content", &ScrollArea::content)
    .Value("viewport", &ScrollArea::viewport)
    .Value("horizontal", &ScrollArea::horizontal)
    .Value("vertical", &ScrollArea::vertical)
    .Value("edge", &ScrollArea::edge)
    .Value("elasticity", &ScrollArea::elasticity)
    .Value("inertia", &ScrollArea::inertia)
    .Value("decelerationRate", &ScrollArea::decelerationRate)
    .Value("scrollSensitivity", &ScrollArea::scrollSensitivity);

}  // namespace Corvane
