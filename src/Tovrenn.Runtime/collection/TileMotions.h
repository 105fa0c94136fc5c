#pragma once

#include <optional>

#include "Engine/Input/PointerEvent.h"
#include "Engine/Routine.h"
#include "Engine/SceneObject.h"
#include "base/Signal.h"

// Animations of the tiles on the pages of cards and emotes.

namespace Korrund {

// Stands beside a ScrollArea and scrolls it smoothly.
class SmoothScroll : public Component {
public:
    float borders = 200;  // margin above and below the object that is scrolled into view

    Signal<> onScrollCompleted;  // also sent at once when no scrolling is needed

    void CenterScrollOnTransform(const SceneObject& target);  // scrolls only as far as necessary
    void ScrollToTop();
    void JumpToTop();
    void Stop() { target_.reset(); }

    void OnBeginDrag(PointerEvent&) { Stop(); }
    void Update();

private:
    std::optional<float> target_;  // target for the content's anchored y
};

inline constexpr float TileExchangeSeconds = 0.3f;

// Shows the tile at `from` and moves it to its own place, slowing down. Layouts aren't affected.
Routine GlideFrom(Ref<SceneObject> tile, Vec3 from, float seconds = TileExchangeSeconds);

}  // namespace Korrund
