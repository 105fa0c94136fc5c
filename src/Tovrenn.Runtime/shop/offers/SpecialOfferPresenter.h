#pragma once

#include "Tovrenn.Runtime/shop/offers/SpecialOfferWidget.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

class PopupSpecialOffer : public Corvane::AnimatorView {
public:
    Corvane::Ref<SpecialOfferShop> offerParent;
    Corvane::Ref<Corvane::Button> btnInfo;
    Corvane::Ref<Corvane::LocalizeText> about;
    PARTS(offerParent, btnInfo, about)

    void SetSpecialOffer(const SpecialOfferData& offer);
};
VIEW(PopupSpecialOffer);

// Connects the cards and chests in the offers to their info popups, which open in `slot`.
void ExplainOffers(SpecialOfferShop& offers, Corvane::PopupSlot& slot, const ScreenContext& context,
                   Corvane::Subscriptions& until);

}  // namespace Korrund
