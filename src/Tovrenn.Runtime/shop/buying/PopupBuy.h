#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"
#include "Tovrenn.StaticData/ShopPrice.h"

// The popups that show one item and its price. Chests use the popup of all chests instead.

namespace Korrund {

class PopupBuy : public AnimatorView {
public:
    Ref<Button> buyButton;
    Ref<Label> price;
    Ref<LocalizeText> itemName;
    PARTS(buyButton, price, itemName)

    void SetWare(const std::string& assetId, const ShopPrice& shown);
};

class PopupBuyCard : public PopupBuy {
public:
    Ref<RewardTile> card;
    Ref<Label> amount;
    Ref<Button> cardInfoButton;
    PARTS_FROM(PopupBuy, card, amount, cardInfoButton)

    void SetCard(EntityId id, int copies);
    void OnPurchase();  // the copies fly into their gauge, and the popup closes
};
VIEW(PopupBuyCard);

class PopupBuyEmote : public PopupBuy {
public:
    Ref<EmoteWidget> emoteWidget;
    PARTS_FROM(PopupBuy, emoteWidget)

    void SetEmote(const std::string& emoteId);
};
VIEW(PopupBuyEmote);

class PopupBuyGold : public PopupBuy {
public:
    Ref<Image> packImage;
    Ref<Label> amount;
    PARTS_FROM(PopupBuy, packImage, amount)
};
VIEW(PopupBuyGold);

// For items that are shown as a full-size figure.
class PopupBuyFigure : public PopupBuy {
public:
    Ref<HeroSkinWidget> skinWidget;
    Maybe<Button> tryButton;
    PARTS_FROM(PopupBuy, skinWidget, tryButton)
};
class PopupBuyHero : public PopupBuyFigure {};
VIEW(PopupBuyHero);
class PopupBuyHeroSkin : public PopupBuyFigure {};
VIEW(PopupBuyHeroSkin);
class PopupBuyTowerSkin : public PopupBuyFigure {};
VIEW(PopupBuyTowerSkin);

}  // namespace Korrund
