#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Engine/Layout/LayoutElement.h"

namespace Korrund {

// Where a tooltip stands: above its target (top) or below it, to its right (left: that is where the arrow is) or to its
// left. Auto is below, where there is room.
ENUM(TooltipOrientation, auto_, top, bottom, left, right)

// A bubble that points at something on the screen with its arrow and never leaves the screen. Its scene has a
// TooltipBubble as content.
class PopupTooltip : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::SceneObject> arrow;
    Corvane::Ref<Corvane::LayoutElement> content;
    PARTS(arrow, content)

    // In screen pixels from the lower left corner.
    void SetPosition(Corvane::Vec2 target) { target_ = target; }
    void SetOffset(Corvane::Vec2 offset) { offset_ = offset; }            // of the bubble from there
    void SetPreferedDimension(Corvane::Vec2 size) { preferred_ = size; }  // 0: as the content wants
    void SetOrientation(TooltipOrientation orientation) { orientation_ = orientation; }

    void UpdatePosition();  // also done each time it opens

protected:
    class Opening : public OpeningState {
        void Begin() override;
    };
    StatePtr GetOpeningState() override { return std::make_unique<Opening>(); }
    // Tells the layout how large the bubble should be.
    virtual void SetContentSize(Corvane::Vec2 preferred);

private:
    TooltipOrientation ChooseSide(Corvane::Vec2 size);
    void Place(TooltipOrientation side, Corvane::Vec2 size, float pixelsPerUnit);

    Corvane::Vec2 target_, offset_, preferred_;
    TooltipOrientation orientation_{};
};

}  // namespace Korrund
