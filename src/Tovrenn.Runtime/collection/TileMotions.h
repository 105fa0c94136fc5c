#pragma once

#include <optional>

#include "Engine/Input/PointerEvent.h"
#include "Engine/Routine.h"
#include "Engine/SceneObject.h"
#include "base/Signal.h"

// How the pages of cards and of emotes move their tiles.

namespace Korrund {

// Beside a ScrollArea: scrolls it softly.
class SmoothScroll : public Corvane::Component {
public:
    float borders = 200;  // kept free above and below what is brought into view

    Corvane::Signal<> onScrollCompleted;  // also at once, when there is no way to go

    void CenterScrollOnTransform(const Corvane::SceneObject& target);  // as little as it takes
    void ScrollToTop();
    void JumpToTop();
    void Stop() { target_.reset(); }

    void OnBeginDrag(Corvane::PointerEvent&) { Stop(); }
    void Update();

private:
    std::optional<float> target_;  // the content's anchored y
};

inline constexpr float TileExchangeSeconds = 0.3f;

// The tile seems to come from that place in the world, and slows down on the way to its own. Layouts don't notice.
Corvane::Routine GlideFrom(Corvane::Ref<Corvane::SceneObject> tile, Corvane::Vec3 from,
                           float seconds = TileExchangeSeconds);

}  // namespace Korrund
