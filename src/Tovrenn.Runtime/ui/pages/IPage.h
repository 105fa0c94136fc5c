#pragma once

#include "base/Namespaces.h"

namespace Corvane {
class SceneObject;
}

namespace Korrund {

// The callbacks that a HorizontalScrollSnap calls on its pages.
class IPage {
public:
    virtual ~IPage() = default;

    virtual void OnRefresh() = 0;  // the page was requested, but it is already the current one
    virtual void OnPageSelected() = 0;
    virtual void OnPageFullScreen() = 0;            // the movement has ended at this page
    virtual void OnMoveOut() = 0;                   // a drag begins at this page, or another page was requested
    virtual void OnEnterScreen() = 0;               // a part of the page has become visible
    virtual void OnExitScreen() = 0;                // no part of the page is visible any longer
    virtual SceneObject& GetTransform() const = 0;  // the object that the layout moves
};

}  // namespace Korrund
