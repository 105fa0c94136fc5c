#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Engine/Layout/LayoutElement.h"

namespace Korrund {

// Position of a tooltip. top and bottom: above and below the target. left: to the right of the target, because the
// arrow is on the left; right: to its left. auto: below if there is enough room.
ENUM(TooltipOrientation, auto_, top, bottom, left, right)

// A speech bubble whose arrow points at a target, and which always stays on the screen. Its scene must have a
// TooltipBubble as `content`.
class PopupTooltip : public AnimatorView {
public:
    Ref<SceneObject> arrow;
    Ref<LayoutElement> content;
    PARTS(arrow, content)

    // `target` in screen pixels, from the lower left corner.
    void SetPosition(Vec2 target) { target_ = target; }
    void SetOffset(Vec2 offset) { offset_ = offset; }            // distance of the bubble from the target
    void SetPreferedDimension(Vec2 size) { preferred_ = size; }  // 0: the size follows the content
    void SetOrientation(TooltipOrientation orientation) { orientation_ = orientation; }

    void UpdatePosition();  // called automatically at each opening

protected:
    class Opening : public OpeningState {
        void Begin() override;
    };
    StatePtr GetOpeningState() override { return std::make_unique<Opening>(); }
    // Passes the preferred size to the layout.
    virtual void SetContentSize(Vec2 preferred);

private:
    TooltipOrientation ChooseSide(Vec2 size);
    void Place(TooltipOrientation side, Vec2 size, float pixelsPerUnit);

    Vec2 target_, offset_, preferred_;
    TooltipOrientation orientation_{};
};

}  // namespace Korrund
