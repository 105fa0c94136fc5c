#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Engine/Drawing/Image.h"

namespace Korrund {

// A picture that explains how something is done.
class PopupHint : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::RawImage> image;
    PARTS(image)

    void SetImage(Corvane::TexturePtr picture);  // the width stays the same
};
VIEW(PopupHint);

class HintPresenter : public Corvane::Presenter<PopupHint> {
public:
    explicit HintPresenter(Corvane::IViewManager& viewManager) : Presenter(viewManager) {}
};

}  // namespace Korrund
