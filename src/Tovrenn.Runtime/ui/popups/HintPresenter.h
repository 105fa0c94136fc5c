#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Engine/Drawing/Image.h"

namespace Korrund {

// A picture that explains how something is done.
class PopupHint : public AnimatorView {
public:
    Ref<RawImage> image;
    PARTS(image)

    void SetImage(TexturePtr picture);  // the width stays the same
};
VIEW(PopupHint);

class HintPresenter : public Presenter<PopupHint> {
public:
    explicit HintPresenter(IViewManager& viewManager) : Presenter(viewManager) {}
};

}  // namespace Korrund
