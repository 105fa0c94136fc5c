#pragma once

#include <optional>

#include "Corvane.Runtime/ui/BlurredScreen.h"
#include "Corvane.Runtime/ui/PresenterBase.h"
#include "Engine/Component.h"

namespace Corvane {

class RawImage;

// A picture of the screen behind a view. It becomes softer and darker within half a second.
class BlurBackground : public Component {
public:
    // Creates one beside the view's object, two sorting orders below. The picture is taken at once.
    static BlurBackground& BlurBehind(SceneObject& view);

    void FadeOut();  // destroys itself afterwards

private:
    Routine BlurIn();
    Routine FadeAway();

    Ref<RawImage> image_;
    std::optional<BlurredScreen> screen_;
};

// A backdrop that hides everything below a view behind a BlurBackground.
class BlurBackdrop : public Backdrop {
public:
    explicit BlurBackdrop(IViewManager& viewManager) : viewManager_(viewManager) {}
    void OnViewOpened(const Ref<IView>& view) override;
    void OnViewClosed() override;
    void OnDisposing() override;

private:
    IViewManager& viewManager_;
    Ref<BlurBackground> background_;
};

// Adds a canvas as large as the screen for a picture behind a view.
RawImage& AddPictureBehind(SceneObject& object, const SceneObject& view);

}  // namespace Corvane
