#pragma once

#include <functional>

#include "Corvane.Runtime/ui/PresenterBase.h"
#include "Engine/Component.h"

namespace Corvane {
class RawImage;
}

namespace Korrund {

// A still picture of the screen, two sorting orders below a popup's view. The live views behind it needn't be drawn.
class ScreenBackground : public Corvane::Component {
public:
    // The picture is taken after the current frame was drawn. `shown` is called a frame later, even if no picture could
    // be taken.
    static ScreenBackground& SetBehind(Corvane::SceneObject& view, std::function<void()> shown);
    void Release();

private:
    Corvane::Routine Capture(std::function<void()> shown);

    Corvane::Ref<Corvane::RawImage> image_;
};

// Puts a ScreenBackground behind a popup and hides all views below it.
class PopupBackdrop : public Corvane::Backdrop {
public:
    explicit PopupBackdrop(Corvane::PresenterBase& presenter, Corvane::IViewManager& viewManager)
        : presenter_(presenter), viewManager_(viewManager) {}
    void OnViewOpened(const Corvane::Ref<Corvane::IView>& view) override;
    void OnViewClosed() override;
    void OnDisposing() override { OnViewClosed(); }

private:
    Corvane::PresenterBase& presenter_;
    Corvane::IViewManager& viewManager_;
    Corvane::Ref<ScreenBackground> background_;
};

}  // namespace Korrund
