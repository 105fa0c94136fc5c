#pragma once

#include "Engine/Component.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.StaticData/ShopPrice.h"

namespace Korrund {

// The price below an item on sale: the template PriceFoot.
class PriceTag : public Component {
public:
    Ref<SceneObject> lacking;  // covers the price while the player can't afford it
    PARTS(lacking)

    const ShopPrice& Price() const { return price_; }
    void SetPrice(const ShopPrice& price);
    void SetAffordable(bool isAffordable);

private:
    ShopPrice price_;
};

}  // namespace Korrund
