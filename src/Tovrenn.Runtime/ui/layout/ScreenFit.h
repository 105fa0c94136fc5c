#pragma once

#include "Engine/Component.h"
#include "base/Geometry.h"
#include "base/Signal.h"

// Small helpers for scenes that have to look right on narrow and on wide screens.

namespace Corvane {
class Canvas;
class HorizontalGroup;
}  // namespace Corvane

namespace Korrund {

// As wide as its height tells.
class MaintainRatio : public Corvane::Component {
public:
    float ratio = 1;  // width to height
    void Enabled() { RectChanged(); }
    void RectChanged();

private:
    float lastHeight_ = 0;
};

// Makes an object larger on wide screens and smaller on narrow ones.
class ScaleBySize : public Corvane::Component {
public:
    float referentialWidth = 1536;  // at which it has its own size
    float factor = 0.75f;           // of the difference in width
    void Enabled() { RectChanged(); }
    void RectChanged();
};

// Does the same to the gaps of the GridGroup beside it.
class AdjustSpacingBySize : public Corvane::Component {
public:
    bool useParent = false;  // whose width counts
    float referentialWidth = 1536;
    Corvane::Vec2 spacing;  // at that width
    float factor = 0.75f;
    void LateUpdate();

private:
    float width_ = -1;  // for which the gaps are right
};

// Stands in a row while there is room for it, else where the scene has put it beside that row.
class ParentOnLayoutSpace : public Corvane::Component {
public:
    Corvane::Ref<Corvane::HorizontalGroup> layoutGroup;
    void Started();
    void Update();

private:
    Corvane::Vec2 position_, anchorMin_, anchorMax_;
};

// Draws the canvas beside it that many orders above the one around it.
class OffsetSortingOrder : public Corvane::Component {
public:
    int offset = 0;
    void Enabled();
    void Disabled() { drawing_.End(); }

private:
    void Apply();
    Corvane::Subscription drawing_;
};

}  // namespace Korrund
