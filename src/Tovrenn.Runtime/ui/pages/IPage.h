#pragma once

namespace Corvane {
class SceneObject;
}

namespace Korrund {

// What a HorizontalScrollSnap tells its pages.
class IPage {
public:
    virtual ~IPage() = default;

    virtual void OnRefresh() = 0;  // it was asked for, and is the current one already
    virtual void OnPageSelected() = 0;
    virtual void OnPageFullScreen() = 0;                     // the pages have come to rest on it
    virtual void OnMoveOut() = 0;                            // a drag begins on it, or another one was asked for
    virtual void OnEnterScreen() = 0;                        // with any part
    virtual void OnExitScreen() = 0;                         // with the last one
    virtual Corvane::SceneObject& GetTransform() const = 0;  // what is laid out
};

}  // namespace Korrund
