#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/heroes/HeroSkinWidget.h"

namespace Korrund {

// Shows something new. A tap while it comes in has it there at once.
class SkippableReveal : public Corvane::AnimatorView {
protected:
    StatePtr GetOpeningState() override;

private:
    class Opening;
};

// A picture, large and in a light, with its name.
class PictureReveal : public SkippableReveal {
public:
    Corvane::Ref<HeroSkinWidget> picture;
    Corvane::Ref<Corvane::LocalizeText> itemName;
    PARTS(picture, itemName)

    void SetItem(const std::string& assetId);  // its name is that id and "_name", in the table "item"
};

template <class View>
class PictureRevealPresenter : public BlurPresenter<View> {
public:
    PictureRevealPresenter(const ScreenContext& context, std::string assetId)
        : BlurPresenter<View>(context), assetId_(std::move(assetId)) {}

protected:
    void OnViewOpened() override { this->view->SetItem(assetId_); }
    const std::string& AssetId() const { return assetId_; }

private:
    const std::string assetId_;
};

}  // namespace Korrund
