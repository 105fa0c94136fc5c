#include "Tovrenn.Runtime/ui/popups/PopupTooltip.h"

#include <algorithm>

#include "Engine/Screen.h"
#include "Engine/ScreenPoint.h"
#include "base/Rounding.h"

namespace Korrund {

namespace {

// The distance by which a bubble of this length must move to stay on the screen, in whole pixels.
float ShiftInto(float screen, float target, float length) {
    const float beyond = target + length / 2 - screen, before = length / 2 - target;
    return static_cast<float>(RoundToInt(beyond > 0 ? -beyond : std::max(before, 0.0f)));
}

}  // namespace

void PopupTooltip::Opening::Begin() {
    OpeningState::Begin();
    View<PopupTooltip>().UpdatePosition();
}

void PopupTooltip::SetContentSize(Vec2 preferred) {
    const auto wanted = [](float length) { return length > 0 ? length : -1; };
    content->preferred = {wanted(preferred.x), wanted(preferred.y)};
}

void PopupTooltip::UpdatePosition() {
    SetContentSize(preferred_);
    Layout::Rebuild(content->Object());
    const Corvane::Camera* camera = Object().Get<Canvas>()->EventCamera();
    const auto toScreen = [&](Vec2 point) { return ElementToScreen(Object().Place(), point, camera); };
    const float pixelsPerUnit = (toScreen({1, 0}) - toScreen({0, 0})).Length();
    const Vec2 size = content->Object().Place().GetRect().Size() * pixelsPerUnit;
    Place(ChooseSide(size), size, pixelsPerUnit);
}

TooltipOrientation PopupTooltip::ChooseSide(Vec2 size) {
    using enum TooltipOrientation;
    if (orientation_ == auto_) return target_.y - size.y > 0 && offset_.y <= 0 ? bottom : top;
    if (orientation_ == top && target_.y + size.y > static_cast<float>(Screen::Height())) {
        offset_.y = std::min(offset_.y, -offset_.y);
        return bottom;
    }
    const float before = target_.x, behind = static_cast<float>(Screen::Width()) - target_.x;
    if (orientation_ == left && behind < std::min(size.x, before)) return right;
    if (orientation_ == right && before < std::min(size.x, behind)) return left;
    return orientation_;
}

void PopupTooltip::Place(TooltipOrientation side, Vec2 size, float pixelsPerUnit) {
    struct Side {
        Vec2 way;         // direction from the target to the bubble
        float arrowTurn;  // rotation of the arrow in degrees
    };
    constexpr Side sides[] = {{}, {{0, 1}, 180}, {{0, -1}, 0}, {{1, 0}, 90}, {{-1, 0}, -90}};
    const auto [way, arrowTurn] = sides[static_cast<int>(side)];

    Vec2 middle = target_ + offset_ + size * 0.5f * way;
    if (way.x == 0)
        middle.x += ShiftInto(static_cast<float>(Screen::Width()), target_.x, size.x);
    else
        middle.y += ShiftInto(static_cast<float>(Screen::Height()), target_.y, size.y);

    // The arrow's tip is at the target. The opening animation scales the bubble from that point.
    const Vec2 along = way.x == 0 ? Vec2{target_.x - middle.x, 0} : Vec2{0, target_.y - middle.y};
    const Vec2 edge = way * -0.5f + Vec2{0.5f, 0.5f};
    arrow->Place().SetAnchors(edge, edge);
    arrow->Place().SetAnchoredPosition(along / pixelsPerUnit);
    arrow->Place().SetLocalRotation(Rotation::FromAngles({0, 0, arrowTurn}));

    Transform& bubble = content->Object().Place();
    const Vec2 pivot{std::clamp(edge.x + along.x / size.x, 0.0f, 1.0f),
                     std::clamp(edge.y + along.y / size.y, 0.0f, 1.0f)};
    bubble.SetPivot(pivot);
    SetAtScreenPosition(bubble, middle + (pivot - Vec2{0.5f, 0.5f}) * size);
}

}  // namespace Korrund
