#pragma once

#include "Engine/Component.h"
#include "base/Enum.h"
#include "base/Geometry.h"
#include "base/Signal.h"

namespace Corvane {

// What a content does past its end: swings back, stops, or goes on.
ENUM(ScrollEdge, Elastic, Clamped, Free)

// Shows a part of its content, which the player moves with a finger or the wheel. The content hangs below the viewport,
// which is this object unless another one is set.
class ScrollArea : public Component {
public:
    using Edge = ScrollEdge;

    Ref<SceneObject> content, viewport;
    bool horizontal = false, vertical = true;
    Edge edge = Edge::Elastic;
    float elasticity = 0.1f;  // seconds; how slowly it swings back
    bool inertia = true;
    float decelerationRate = 0.135f;  // the share of the speed that is left after a second
    float scrollSensitivity = 240;    // units for a notch of the wheel

    Signal<Vec2> onValueChanged;  // the new normalised position

    // 0 to 1: x from the left, y from the bottom, so a list begins at y = 1. A content that fits into the viewport
    // counts as 0, 1.
    Vec2 NormalizedPosition() const;
    void SetNormalizedPosition(Vec2 position);

    void StopMovement() { velocity_ = {}; }

    void OnPossibleDrag(PointerEvent& event);
    void OnBeginDrag(PointerEvent& event);
    void OnDrag(PointerEvent& event);
    void OnEndDrag(PointerEvent& event);
    void OnScroll(PointerEvent& event);
    void Enabled();
    void Disabled();
    void LateUpdate();

private:
    const SceneObject& View() const;
    Rect ContentArea() const;        // in the viewport's coordinates
    Vec2 Overshoot(Vec2 way) const;  // how far the content, moved by `way`, would lie beyond its ends
    void MoveContent(Vec2 way);
    void Coast(float seconds);

    Vec2 velocity_, last_, told_{-1, -1};
    Vec2 grabbed_, start_;  // positions of the finger and of the content at the start of the drag
    int pointer_ = 0;
    bool dragging_ = false;
};

}  // namespace Corvane
