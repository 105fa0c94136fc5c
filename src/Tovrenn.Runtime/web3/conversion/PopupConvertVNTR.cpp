/*
 * Turns the payout data and the token price into what the conversion popup shows. SetPayout()
 * picks the state and decides whether the offers area is visible, while SetPackages() and
 * SetNoOffers() choose what is inside that area. The two are independent, so they can be called in
 * either order.
 */
#include "Tovrenn.Runtime/web3/conversion/PopupConvertVNTR.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

void PopupConvertVNTR::SetPayout(const Payout& now) {
    // A cooldown counts only once an address is there. A pending conversion takes precedence over
    // everything else: without an address it still gives "progress", not "disconnected".
    const bool isCoolingDown = now.nextConversionTime > PluginManager::ServerTime() && !now.address.empty();
    stateSelector->SetState(now.isPending         ? "progress"
                            : now.address.empty() ? "disconnected"
                            : isCoolingDown       ? "cooldown"
                                                  : "connected");
    payout->SetActive(!now.address.empty());
    // Without an address the offers remain visible, unless a conversion is pending.
    offers->SetActive(!now.isPending && !isCoolingDown);
    walletAddress->SetIdWithArgs("gui", "playerprofil_wallet_number", {now.address});
    nextConversionTime->SetEta(now.nextConversionTime);
}

void PopupConvertVNTR::SetPackages(const std::vector<ShopOffer>& packs) {
    packageParent->SetOffers(packs);
    packageParent->Object().SetActive(!packs.empty());
    noOffers->Object().SetActive(packs.empty());
}

void PopupConvertVNTR::SetNoOffers(const std::string& textId) {
    noOffers->SetId("gui", textId);
    // The empty list hides the packs and brings up the text set above.
    SetPackages({});
}

std::vector<ShopOffer> ConversionOffers(float tokenPrice, const AssetMap* shopMap) {
    std::vector<ShopOffer> offers;
    for (const VNTRConversion& row : StaticDataManager::GetInitialTransaction()->qcToUSD) {
        // Offers count from 0 but the assets from 1, so row 0 looks for "zuvo1".
        const std::size_t index = offers.size();
        const auto* look = shopMap ? shopMap->GetItemConfig("zuvo" + std::to_string(index + 1)) : nullptr;
        // The fraction is cut off: 5 dollars at a price of 0.4 give 12.5, shown as 12.
        // `tokenPrice` must be above zero.
        offers.push_back({.offerId = index,
                          .amount = static_cast<int>(row.USD / tokenPrice),
                          .price = {row.QC, Currency::HToken},
                          .image = look ? look->Picture() : nullptr,
                          .nameId = look ? look->NameLocId() : ""});
    }
    return offers;
}

FAKE_PRESENTER(PopupConvertVNTR, [](PopupConvertVNTR& view) {
    const AssetMap map{{{"zuvo1", "shop/zuvo1"}, {"zuvo2", "shop/zuvo2"}, {"zuvo3", "shop/zuvo3"}}};
    view.SetPackages(ConversionOffers(0.5f, &map));
    view.SetPayout({});
})

}  // namespace Korrund
