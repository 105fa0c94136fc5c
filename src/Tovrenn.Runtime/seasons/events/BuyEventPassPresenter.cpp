// Sells the pass of one event, at the regular price or cheaper for owners of the battle pass.

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Runtime/core/IEventManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/seasons/events/EventWares.h"
#include "Tovrenn.Runtime/seasons/events/Screens.h"
#include "Tovrenn.Runtime/seasons/pass/Screens.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"

namespace Korrund {

// Displays the two offers side by side and holds no purchase logic. SetOffer can be called again
// while the popup is open, for it sets every part that depends on the battle pass in both
// directions.
class PopupBuyEventPass : public AnimatorView {
public:
    Ref<Button> buyButton, buyButtonPremium;
    Ref<Label> price, premiumPrice, tokentCount, offerValue;
    Ref<LocalizeText> hint_premiumOffer;
    Ref<Countdown> eventEnd;
    Ref<SceneObject> stroke;  // strikes out the regular price
    PARTS(buyButton, buyButtonPremium, price, premiumPrice, tokentCount, offerValue, hint_premiumOffer, eventEnd,
          stroke)

    struct Offer {
        std::string cost, premiumCost;
        bool hasBattlePass = false;
        int tickets = 0;
        Time end;
    };
    void SetOffer(const Offer& offer) {
        price->SetText(offer.cost);
        premiumPrice->SetText(offer.premiumCost);
        // With a battle pass the regular offer is struck out and can't be pressed, which leaves
        // the cheaper one.
        buyButton->SetInteractable(!offer.hasBattlePass);
        stroke->SetActive(offer.hasBattlePass);
        offerValue->SetText(offer.hasBattlePass ? "9x" : "6x");
        hint_premiumOffer->SetId("gui",
                                 offer.hasBattlePass ? "eventpass_buy_hint_bp" : "eventpass_buy_hint_no_bp_combo");
        eventEnd->SetEta(offer.end);
        tokentCount->SetText(UIConfiguration::FormatQuantity(offer.tickets));
    }
};
VIEW(PopupBuyEventPass);

class PopupEventPremiumActivated : public AnimatorView {};
VIEW(PopupEventPremiumActivated);

namespace {

class EventPremiumActivatedPresenter : public BlurPresenter<PopupEventPremiumActivated> {
public:
    explicit EventPremiumActivatedPresenter(const ScreenContext& context) : BlurPresenter(context) {}
};

// Runs the sale: ShowOffer fills the view, a button starts BuyOffer, and the purchase flow calls
// OnBought with the id that was bought. The event and both offer ids stay fixed, while the battle
// pass is looked up each time it matters, because the player can buy it from this popup.
class BuyEventPassPresenter : public PopupPresenter<PopupBuyEventPass> {
public:
    BuyEventPassPresenter(const ScreenContext& context, EventInstance event, EntityId offerId, EntityId premiumOfferId)
        : PopupPresenter(context), event_(std::move(event)), offerId_(offerId), premiumOfferId_(premiumOfferId) {}

private:
    void OnViewOpened() override {
        ShowOffer();
        // The pass can't be bought here after the event's end, so the popup closes when the
        // countdown runs out.
        view->eventEnd->onTimeReached = WhileAlive([this] { Stop(); });
        untilClosed += view->buyButton->onClick.Connect([this] { BuyOffer(offerId_); });
        untilClosed += view->buyButtonPremium->onClick.Connect([this] {
            // The same button has two uses. An owner of the battle pass buys the premium offer;
            // anyone else is first taken to the battle pass, and the callback then redraws the
            // offer. The next tap asks again and so reaches the purchase.
            if (HasBattlePass()) return BuyOffer(premiumOfferId_);
            ShowBuyBattlepass(battlePass_, Context(), [this] { ShowOffer(); });
        });
    }

    bool HasBattlePass() const { return Session().questManager()->IsBattlepassPremium(); }

    void ShowOffer() {
        // The tickets belong to the offer that the player can buy now: the premium one with a
        // battle pass, otherwise the regular one.
        view->SetOffer({CostOfEventWare(Session(), offerId_), CostOfEventWare(Session(), premiumOfferId_),
                        HasBattlePass(), TicketsWithPass(HasBattlePass() ? premiumOfferId_ : offerId_), event_.end});
    }

    void BuyOffer(EntityId id) {
        // The id is captured by value, because the callback runs after this method's parameter may
        // be gone.
        flow_.Start(EventPurchase(Session(), id, event_.guid, [this, id] { OnBought(id); }), view.Get());
    }

    void OnBought(EntityId id) {
        // Looked up by the id that was bought, so the logged price and currency fit either offer.
        const ShopPrice price = PriceOfEventWare(Session(), id);
        AnalyticsManager::LogEvent("buy_eventpass",
                                   {{AnalyticsManager::ParameterItemId, std::to_string(id)},
                                    {"event_id", std::to_string(event_.eventId)},
                                    {"event_guid", event_.guid},
                                    {AnalyticsManager::ParameterVirtualCurrencyName, EnumName(price.Currency)},
                                    {AnalyticsManager::ParameterPrice, price.Quantity}});
        // The confirmation is shown on top of this popup, which is closed by the callback and not
        // before, since the slot belongs to this presenter.
        activated_.Show(std::make_shared<EventPremiumActivatedPresenter>(Context()), [this] { view->ForceClose(); });
    }

    const EventInstance event_;
    const EntityId offerId_, premiumOfferId_;
    PurchaseFlow flow_{*this, Context()};
    PopupSlot battlePass_{*this}, activated_{*this};
};

}  // namespace

// Looks up both offers of the event, the regular one with false and the one for battle pass owners
// with true. Unless both are set, nothing is shown, because the popup displays both prices. The
// presenter keeps its own copy of the event, so the reference needn't outlive this call.
void ShowEventPass(PopupSlot& slot, const ScreenContext& context, const EventInstance& event) {
    IEventManager& events = *context.Session().eventManager();
    const EntityId regular = events.GetEventPremiumOffer(event.guid, false);
    const EntityId combined = events.GetEventPremiumOffer(event.guid, true);
    if (IsSet(regular) && IsSet(combined))
        slot.Show(std::make_shared<BuyEventPassPresenter>(context, event, regular, combined));
}

// Sample data for a battle pass owner: 150 gems struck out, 100 gems to pay, 8 tickets, and
// 200,000 seconds left, a little over 2 days and 7 hours.
FAKE_PRESENTER(PopupBuyEventPass, [](PopupBuyEventPass& view) {
    view.SetOffer({UIConfiguration::FormatCost(150, Currency::Gems), UIConfiguration::FormatCost(100, Currency::Gems),
                   true, 8, PluginManager::ServerTime().AddSeconds(200'000)});
})

}  // namespace Korrund
