#pragma once

#include "Engine/Component.h"
#include "base/Geometry.h"
#include "base/Signal.h"

// Helpers that adapt scenes to narrow and wide screens.

namespace Corvane {
class Canvas;
class HorizontalGroup;
}  // namespace Corvane

namespace Korrund {

// Sets the width in proportion to the height.
class MaintainRatio : public Component {
public:
    float ratio = 1;  // width divided by height
    void Enabled() { RectChanged(); }
    void RectChanged();

private:
    float lastHeight_ = 0;
};

// Scales an object up on wide screens and down on narrow ones.
class ScaleBySize : public Component {
public:
    float referentialWidth = 1536;  // width at which the scale is 1
    float factor = 0.75f;           // how much of the difference in width is applied
    void Enabled() { RectChanged(); }
    void RectChanged();
};

// Does the same with the spacing of the GridGroup beside it.
class AdjustSpacingBySize : public Component {
public:
    bool useParent = false;  // uses the parent's width
    float referentialWidth = 1536;
    Vec2 spacing;  // spacing at the width `referentialWidth`
    float factor = 0.75f;
    void LateUpdate();

private:
    float width_ = -1;  // width for which the spacing was last computed
};

// Moves its object into a layout row when there is room for it, and otherwise back to its place in the scene.
class ParentOnLayoutSpace : public Component {
public:
    Ref<HorizontalGroup> layoutGroup;
    void Started();
    void Update();

private:
    Vec2 position_, anchorMin_, anchorMax_;
};

// Sets the sorting order of the canvas beside it, relative to the parent canvas.
class OffsetSortingOrder : public Component {
public:
    int offset = 0;
    void Enabled();
    void Disabled() { drawing_.End(); }

private:
    void Apply();
    Subscription drawing_;
};

}  // namespace Korrund
