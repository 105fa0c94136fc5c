/*
 * Eases the scrolling of a list and the gliding of a tile over several frames. A scroll request
 * only records a target for the content's y; the update moves the content towards it and clears it
 * on arrival, while a drag or a jump drops it early. The glide is a routine that changes only the
 * tile's shift.
 */
#include "Tovrenn.Runtime/collection/TileMotions.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Engine/Engine.h"
#include "Engine/Layout/ScrollArea.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

void SmoothScroll::CenterScrollOnTransform(const SceneObject& target) {
    const Transform& place = Object().Place();
    const Rect view = place.GetRect(), seen = target.Place().RectSeenFrom(place.World().Inverse());
    // With a border of 200, a view from -500 to 500 and a target whose bottom is at -400, low is
    // -100, so the content moves up by 100.
    const float low = seen.y - borders - view.y, high = seen.Top() + borders - view.Top();
    const float shift = low < 0 ? low : std::max(high, 0.0f);
    if (shift == 0) return onScrollCompleted();
    const Transform& content = Object().Get<ScrollArea>()->content->Place();
    const float most = std::max(content.GetRect().height - view.height, 0.0f);
    target_ = std::clamp(content.AnchoredPosition().y - shift, 0.0f, most);
}

void SmoothScroll::ScrollToTop() {
    target_ = 0;
}

void SmoothScroll::JumpToTop() {
    Stop();
    Object().Get<ScrollArea>()->SetNormalizedPosition({0, 1});
}

void SmoothScroll::Update() {
    if (!target_) return;
    ScrollArea& scroll = *Object().Get<ScrollArea>();
    scroll.StopMovement();
    Vec2 position = scroll.content->Place().AnchoredPosition();
    // At 60 frames a second this covers a sixth of the rest; the limit of 1 keeps a long frame
    // from overshooting.
    position.y += (*target_ - position.y) * std::min(Clock::DeltaTime() * 10, 1.0f);
    if ((*target_ - position.y) * (*target_ - position.y) < 17) position.y = *std::exchange(target_, {});
    scroll.content->Place().SetAnchoredPosition(position);
    if (!scroll.IsEnabled()) scroll.onValueChanged(scroll.NormalizedPosition());  // an enabled area sends this itself
    if (!target_) onScrollCompleted();
}

ELEMENT(SmoothScroll).Value("borders", &SmoothScroll::borders);

Routine GlideFrom(Ref<SceneObject> tile, Vec3 from, float seconds) {
    tile->Place().SetShift({});
    const Vec3 away = tile->Parent()->Place().ToLocal(from) - tile->Place().LocalPosition();
    // The tile is tested again after each wait, as it may be gone by then.
    for (float timer = 0; tile && timer < seconds; timer += Clock::DeltaTime()) {
        tile->Place().SetShift(away * (1 - std::sin(timer / seconds * std::numbers::pi_v<float> / 2)));
        co_await NextFrame();
    }
    if (tile) tile->Place().SetShift({});
}

}  // namespace Korrund
