#pragma once

#include "Engine/Component.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/core/ShopPrice.h"

namespace Korrund {

// The price at the foot of a ware: the template PriceFoot.
class PriceTag : public Corvane::Component {
public:
    Corvane::Ref<Corvane::SceneObject> lacking;  // covers the plate while the player hasn't that much
    PARTS(lacking)

    const ShopPrice& Price() const { return price_; }
    void SetPrice(const ShopPrice& price);
    void SetAffordable(bool isAffordable);

private:
    ShopPrice price_;
};

}  // namespace Korrund
