#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Engine/Text/InputField.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/shop/Packs.h"

namespace Korrund {

// Offers of VNTR for hero tokens, and the wallet that gets them.
class PopupConvertVNTR : public Corvane::AnimatorView {
public:
    Corvane::Ref<Corvane::Button> btnConnect, btnLogout, btnPaste;
    Corvane::Ref<Corvane::StateSelector> stateSelector;
    Corvane::Ref<Corvane::LocalizeText> walletAddress, noOffers;
    Corvane::Ref<Corvane::SceneObject> offers;  // while he can convert: the packs, or why there are none
    Corvane::Ref<Corvane::SceneObject> payout;  // the address, once he has told it
    Corvane::Ref<PackShop> packageParent;
    Corvane::Ref<Countdown> nextConversionTime;
    Corvane::Ref<Corvane::InputField> walletAddressField;
    PARTS(btnConnect, btnLogout, btnPaste, stateSelector, walletAddress, noOffers, offers, payout, packageParent,
          nextConversionTime, walletAddressField)

    struct Payout {
        std::string address;  // empty: he has told none
        bool isPending = false;
        Corvane::Time nextConversionTime;
    };
    void SetPayout(const Payout& now);
    void SetPackages(const std::vector<ShopOffer>& packs);
    void SetNoOffers(const std::string& textId);  // a row of the table "gui" in the place of the offers
};
VIEW(PopupConvertVNTR);

// One for each row of GInitialTransaction::qcToUSD, for a price in US dollars. `offerId` is its place there.
std::vector<ShopOffer> ConversionOffers(float tokenPrice, const AssetMap* shopMap);

}  // namespace Korrund
