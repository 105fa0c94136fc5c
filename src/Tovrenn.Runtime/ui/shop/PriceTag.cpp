/*
 * Shows a price and marks it with a cover and a reddish text while the player can't afford it.
 */
#include "Tovrenn.Runtime/ui/shop/PriceTag.h"

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"

namespace Korrund {

ELEMENT(PriceTag);

void PriceTag::SetPrice(const ShopPrice& price) {
    price_ = price;
    Object().GetInChildren<Label>()->SetText(UIConfiguration::FormatCost(price.Quantity, price.Currency));
}

void PriceTag::SetAffordable(bool isAffordable) {
    // The cover is active exactly when the price can't be afforded, so if the two values differ,
    // the tag already shows the right state.
    if (lacking->IsActiveSelf() != isAffordable) return;
    lacking->SetActive(!isAffordable);
    Object().GetInChildren<Label>()->SetColor(isAffordable ? Color{1, 1, 1, 1} : Color{1, 0.62f, 0.54f, 1});
}

}  // namespace Korrund
