#pragma once

#include "Engine/Component.h"
#include "Engine/Layout/Layout.h"
#include "base/Enum.h"

namespace Corvane {

// Overrides the size that an element's text or picture asks for.
class LayoutElement : public Component {
public:
    bool ignoreLayout = false;  // its own anchors place it
    // Below 0: not set.
    Vec2 min{-1, -1}, preferred{-1, -1}, flexible{-1, -1};
    Vec2 max{-1, -1};  // upper limit of the preferred size; long texts wrap there

    void Refresh() { Layout::MarkDirty(Object()); }  // call it after a change while the element is shown

    void Enabled() { Refresh(); }
    void Disabled() { Refresh(); }
};

ENUM(ContentFit, Free, Min, Preferred)

// Fits its object's size to the content.
class ContentFitter : public Component {
public:
    using Fit = ContentFit;
    Fit horizontal = Fit::Free, vertical = Fit::Free;

    void Refresh() { Layout::MarkDirty(Object()); }  // call it after a change while the element is shown

    void Enabled() { Refresh(); }
};

}  // namespace Corvane
