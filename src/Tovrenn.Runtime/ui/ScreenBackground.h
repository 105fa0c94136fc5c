#pragma once

#include <functional>

#include "Corvane.Runtime/ui/PresenterBase.h"
#include "Engine/Component.h"

namespace Corvane {
class RawImage;
}

namespace Korrund {

// A still picture of the screen, two sorting orders below a popup's view. The live views behind it needn't be drawn.
class ScreenBackground : public Component {
public:
    // The picture is taken after the current frame was drawn. `shown` is called a frame later, even if no picture could
    // be taken.
    static ScreenBackground& SetBehind(SceneObject& view, std::function<void()> shown);
    void Release();

private:
    Routine Capture(std::function<void()> shown);

    Ref<RawImage> image_;
};

// Puts a ScreenBackground behind a popup and hides all views below it.
class PopupBackdrop : public Backdrop {
public:
    explicit PopupBackdrop(PresenterBase& presenter, IViewManager& viewManager)
        : presenter_(presenter), viewManager_(viewManager) {}
    void OnViewOpened(const Ref<IView>& view) override;
    void OnViewClosed() override;
    void OnDisposing() override { OnViewClosed(); }

private:
    PresenterBase& presenter_;
    IViewManager& viewManager_;
    Ref<ScreenBackground> background_;
};

}  // namespace Korrund
