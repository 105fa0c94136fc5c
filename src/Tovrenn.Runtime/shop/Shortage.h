#pragma once

#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "Tovrenn.StaticData/ShopPrice.h"

// The popups that say what the player is missing. Screens open them through WhenAffordable in Screens.h.

namespace Korrund {

class PopupShortage : public AnimatorView {
public:
    Ref<Label> desc;
    PARTS(desc)
};

class PopupNotEnoughGems : public PopupShortage {
public:
    void SetMissing(std::int64_t gems);
};
VIEW(PopupNotEnoughGems);

class PopupNotEnoughHeroTokens : public PopupShortage {
public:
    void SetMissing(std::int64_t tokens);
};
VIEW(PopupNotEnoughHeroTokens);

class PopupNotEnoughGold : public PopupShortage {
public:
    Ref<Button> convertBtn;
    Ref<Label> price;
    PARTS_FROM(PopupShortage, convertBtn, price)

    void SetMissing(std::int64_t gold);
    void SetPrice(const std::optional<ShopPrice>& quoted);  // without a price there is nothing to convert
};
VIEW(PopupNotEnoughGold);

// Asks whether the player wants to get the missing currency.
class NotEnoughCurrencyPresenter : public QueryPresenter {
public:
    NotEnoughCurrencyPresenter(IViewManager& viewManager, const ShopPrice& price);
};

}  // namespace Korrund
