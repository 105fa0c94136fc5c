/*
 * Runs the popup of a single special offer, from the lookup by guid to the purchase or the end of
 * the offer. The presenter keeps its own copy of the offer and watches its expiry in a routine. A
 * tap on the price goes through OnPurchase, which looks the offer up again and may ask for a
 * wallet, to Buy, which starts the purchase flow. ExplainOffers connects the info popups for a
 * shop widget that its caller supplies.
 */
#include "Tovrenn.Runtime/shop/offers/SpecialOfferPresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IWeb3Manager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/shop/buying/Screens.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/chests/ChestPresenter.h"
#include "Tovrenn.Runtime/web3/Screens.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

void PopupSpecialOffer::SetSpecialOffer(const SpecialOfferData& offer) {
    offerParent->SetOffers({offer});
    about->SetId("item", offer.assetId + "_desc");
}

// The handlers hold `slot` by reference and a copy of `context`, so the slot must live at least as
// long as the subscriptions in `until`.
void ExplainOffers(SpecialOfferShop& offers, PopupSlot& slot, const ScreenContext& context, Subscriptions& until) {
    until += offers.onChestInfo.Connect([&slot, context](EntityId id) { ShowChestInfo(slot, context, id); });
    until += offers.onCardInfo.Connect([&slot, context](EntityId id) {
        // Ids that are not cards are ignored. A card that the player does not own is shown at
        // level 0.
        if (!StaticDataManager::GetEntityComponent<GCard>(id)) return;
        const std::optional<MetaCard> owned = context.Session().cardManager()->GetCardData(id);
        ShowCardAtLevel(slot, context, id, owned ? static_cast<int>(owned->level) : 0);
    });
    until += offers.onTrySpecialOffer.Connect([&slot, context](const std::string& guid) {
        // Looked up at the time of the tap: an offer that is gone, or that sells no card, opens
        // nothing.
        const auto offer = SpecialOfferData::Find(context.Session(), guid);
        if (offer && offer->SellsCard()) ShowCardInfo(slot, context, offer->itemId, {.AllowTry = true});
    });
}

class SpecialOfferPresenter : public PopupPresenter<PopupSpecialOffer> {
public:
    SpecialOfferPresenter(const ScreenContext& context, SpecialOfferData offer)
        : PopupPresenter(context), offer_(std::move(offer)) {}

private:
    void OnViewOpened() override {
        view->SetSpecialOffer(offer_);
        ExplainOffers(*view->offerParent, detail_, Context(), untilClosed);
        untilClosed += view->btnInfo->onClick.Connect(ShowChances);
        // The guid can be ignored, as this popup shows just one offer.
        untilClosed += view->offerParent->onClickSpecialOffer.Connect([this](const std::string&) { OnPurchase(); });
        offer_.Log("specialoffer_present");
        StartRoutine(WatchEnd());
    }

    // Closes the popup when the offer has expired. It waits while another popup, such as a question or a reveal, lies
    // above.
    Routine WatchEnd() {
        while (PluginManager::ServerTime() < offer_.expirationTime || Views().ActiveView() != view.Get())
            co_await Seconds(0.2);
        End();
    }

    void End() {
        FloatingAlert::ShowAlert(Localisation::GetLocaleText("gui", "offer_ended"));
        Stop();
    }

    void OnViewClosed() override {
        // Closing counts as a dismissal only if the price was not tapped, even when the offer has
        // simply expired. A tap that led to no purchase is not a dismissal.
        if (!hasTryToPurchase_) offer_.Log("specialoffer_dismiss");
    }

    void OnPurchase() {
        // Set before the checks, so that a tap on an offer that has just ended is not logged as a
        // dismissal when End closes the popup.
        hasTryToPurchase_ = true;
        if (!SpecialOfferData::Find(Session(), offer_.guid)) return End();
        if (offer_.staticId != WalletOfferId || HasWallet()) return Buy();
        const std::string why = Localisation::GetLocaleText("gui", "connect_passport_before_purchase");
        // Only the wallet's offer gets here. The connection is checked again after the prompt:
        // with a passport the purchase goes on, without one the popup closes.
        ShowWalletPrompt(detail_, Context(), why, [this] { HasWallet() ? Buy() : Stop(); });
    }

    // A session without a web3 manager counts as having no wallet.
    bool HasWallet() const { return Session().web3Manager() && Session().web3Manager()->IsPassportConnected(); }

    void Buy() {
        Purchase purchase = offer_.ToPurchase();
        // ToPurchase turns this off; here the purchase continues once the player has got the
        // missing currency. The popup stays open beneath the reveal and closes after it.
        purchase.terms.triesAgain = true;
        purchase.revealed = [this] { Stop(); };
        flow_.Start(purchase, view.Get());
    }

    const SpecialOfferData offer_;
    bool hasTryToPurchase_ = false;
    PurchaseFlow flow_{*this, Context()};
    // Shared by the info popups and the wallet prompt; the flow has slots of its own.
    PopupSlot detail_{*this};
};

void ShowSpecialOffer(PopupSlot& slot, const ScreenContext& context, const std::string& guid,
                      std::function<void()> closed) {
    // If the offer is not found, `closed` is called at once, so a caller that waits for it can go
    // on.
    if (auto offer = SpecialOfferData::Find(context.Session(), guid))
        slot.Show(std::make_shared<SpecialOfferPresenter>(context, std::move(*offer)), std::move(closed));
    else if (closed)
        closed();
}

FAKE_PRESENTER(PopupSpecialOffer, [](PopupSpecialOffer& view) {
    SpecialOffer offer;
    offer.entity = StaticDataManager::GetEntityIdFromName("OfferNightShift");
    // The offer starts now, so the preview has its full duration left. value() throws if the
    // static data lack the offer.
    offer.time.epoch_time = PluginManager::ServerTime().Seconds();
    view.SetSpecialOffer(SpecialOfferData::Of(offer).value());
})

}  // namespace Korrund
