#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/ui/CowAssetLoader.h"

namespace Korrund {

// Offers the player a mining bot, with a button that explains what it does.
class MineBotOfferView : public AnimatorView {
public:
    Maybe<Button> info, close;
    PARTS(info, close)
};

class PopupClaimMineBot : public MineBotOfferView {
public:
    Maybe<Button> claim;
    PARTS_FROM(MineBotOfferView, claim)

    Signal<> OnClose;  // sent for its close button and the back key

protected:
    struct Opened : OpenedState {
        void Back() override { View<PopupClaimMineBot>().OnClose(); }
    };
    StatePtr GetOpenedState() override { return std::make_unique<Opened>(); }
};
VIEW(PopupClaimMineBot);

class PopupAvailableMineBot : public MineBotOfferView {
public:
    Maybe<Button> toShop;
    Ref<Label> title;
    Ref<CowAssetLoader> assetLoader;
    PARTS_FROM(MineBotOfferView, toShop, title, assetLoader)

    void SetRarity(const std::string& rarity);  // for example "Rare"
};
VIEW(PopupAvailableMineBot);

}  // namespace Korrund
