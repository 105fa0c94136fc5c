#pragma once

#include "Engine/Component.h"
#include "Engine/Layout/Layout.h"
#include "base/Enum.h"

namespace Corvane {

// What an element says of its own size, before its text or picture is asked.
class LayoutElement : public Component {
public:
    bool ignoreLayout = false;  // stands where its own anchors hold it
    // Below 0: it says nothing.
    Vec2 min{-1, -1}, preferred{-1, -1}, flexible{-1, -1};
    Vec2 max{-1, -1};  // it never prefers more: long texts wrap there

    void Refresh() { Layout::MarkDirty(Object()); }  // after a change while it is shown

    void Enabled() { Refresh(); }
    void Disabled() { Refresh(); }
};

ENUM(ContentFit, Free, Min, Preferred)

// Gives its own object the size that the content wants.
class ContentFitter : public Component {
public:
    using Fit = ContentFit;
    Fit horizontal = Fit::Free, vertical = Fit::Free;

    void Refresh() { Layout::MarkDirty(Object()); }  // after a change while it is shown

    void Enabled() { Refresh(); }
};

}  // namespace Corvane
