#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Engine/Text/InputField.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/shop/Packs.h"

namespace Korrund {

// Offers to convert hero tokens to VNTR, and shows the wallet that receives them.
class PopupConvertVNTR : public AnimatorView {
public:
    Ref<Button> btnConnect, btnLogout, btnPaste;
    Ref<StateSelector> stateSelector;
    Ref<LocalizeText> walletAddress, noOffers;
    Ref<SceneObject> offers;  // the packs, or the reason why there are none; visible while conversions are possible
    Ref<SceneObject> payout;  // shows the wallet's address, once the player has entered it
    Ref<PackShop> packageParent;
    Ref<Countdown> nextConversionTime;
    Ref<InputField> walletAddressField;
    PARTS(btnConnect, btnLogout, btnPaste, stateSelector, walletAddress, noOffers, offers, payout, packageParent,
          nextConversionTime, walletAddressField)

    struct Payout {
        std::string address;  // empty: not entered yet
        bool isPending = false;
        Time nextConversionTime;
    };
    void SetPayout(const Payout& now);
    void SetPackages(const std::vector<ShopOffer>& packs);
    void SetNoOffers(const std::string& textId);  // `textId`: id in the table "gui", shown instead of the offers
};
VIEW(PopupConvertVNTR);

// Returns an offer for each row of GInitialTransaction::qcToUSD. `tokenPrice` is in US dollars, `offerId` is the index
// of the row.
std::vector<ShopOffer> ConversionOffers(float tokenPrice, const AssetMap* shopMap);

}  // namespace Korrund
