#pragma once

#include "Tovrenn.Runtime/shop/offers/SpecialOfferWidget.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class PopupSpecialOffer : public AnimatorView {
public:
    Ref<SpecialOfferShop> offerParent;
    Ref<Button> btnInfo;
    Ref<LocalizeText> about;
    PARTS(offerParent, btnInfo, about)

    void SetSpecialOffer(const SpecialOfferData& offer);
};
VIEW(PopupSpecialOffer);

// Connects the cards and chests in the offers to their info popups, which open in `slot`.
void ExplainOffers(SpecialOfferShop& offers, PopupSlot& slot, const ScreenContext& context, Subscriptions& until);

}  // namespace Korrund
