#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/heroes/HeroSkinWidget.h"

namespace Korrund {

// Reveals a new item. A tap during the animation skips to its end.
class SkippableReveal : public AnimatorView {
protected:
    StatePtr GetOpeningState() override;

private:
    class Opening;
};

// Shows a large picture in front of a light, with its name.
class PictureReveal : public SkippableReveal {
public:
    Ref<HeroSkinWidget> picture;
    Ref<LocalizeText> itemName;
    PARTS(picture, itemName)

    void SetItem(const std::string& assetId);  // the name is the text `assetId` + "_name" of the table "item"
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
