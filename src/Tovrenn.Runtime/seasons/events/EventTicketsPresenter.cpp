// The popup that sells more tickets, and the one that shows their arrival.

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "FirebaseWrapper.Runtime/AdsManager.h"
#include "Tovrenn.Contract/EventProgress.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Runtime/core/IEventManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/seasons/events/EventWares.h"
#include "Tovrenn.Runtime/seasons/events/Screens.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/rewards/AdRewardState.h"

namespace Korrund {

class PopupEventTickets : public AnimatorView {
public:
    Ref<Button> buyBtn, watchAdButton, btnEventPass;
    Ref<Label> cost, watchAdAmount, premiumAmount;
    Ref<AdRewardState> adRewardState;
    PARTS(buyBtn, watchAdButton, btnEventPass, cost, watchAdAmount, premiumAmount, adRewardState)

    void SetOffers(const std::string& costText, int ticketsWithPass) {  // ticketsWithPass < 0: no pass is offered
        cost->SetText(costText);
        watchAdAmount->SetText(UIConfiguration::FormatQuantity(1));
        // A count of -1 is written into the label too, but the button is then hidden. Zero keeps
        // it visible: a pass is on offer, although it brings no tickets.
        premiumAmount->SetText(UIConfiguration::FormatQuantity(ticketsWithPass));
        btnEventPass->Object().SetActive(ticketsWithPass >= 0);
    }
};
VIEW(PopupEventTickets);

// Plays its opening and closing animation without a pause between them.
class PopupEventTicketsReward : public AnimatorView {
public:
    Ref<Label> ticketAmount;
    PARTS(ticketAmount)

    bool staysOpen = false;  // true only in the scene's preview

private:
    class PassingState : public OpenedState {
        void Begin() override {
            // The base state has to begin first. Closing right after it leads straight into the
            // closing animation, without waiting for the player.
            OpenedState::Begin();
            if (auto& popup = View<PopupEventTicketsReward>(); !popup.staysOpen) popup.Close();
        }
    };
    StatePtr GetOpenedState() override { return std::make_unique<PassingState>(); }
};
VIEW(PopupEventTicketsReward);

namespace {

// Offers up to three ways to more tickets: buying them, watching a video or going on to the event
// pass. Each of them ends in Stop(), and so does the end of the event. The guid and the end time
// are copied, so the popup doesn't depend on the list entry it was opened for, which a new
// planning may replace.
class EventTicketsPresenter : public PopupObserverPresenter<PopupEventTickets> {
public:
    EventTicketsPresenter(const ScreenContext& context, const EventInstance& event, EntityId offer, bool leadsToPass)
        : PopupObserverPresenter(context),
          guid_(event.guid),
          end_(event.end),
          ticketOfferId_(offer),
          leadsToPass_(leadsToPass) {}

    bool WantsEventPass = false;

private:
    void Setup() override { Observe("/game/player/adplacements/data*", &EventTicketsPresenter::UpdateVideo); }

    void OnViewOpened() override {
        IEventManager& events = *Session().eventManager();
        // The pass is offered if the caller can lead to it and the player doesn't have it yet.
        // TicketsWithPass() also gives -1 for an entry without a pass, so the button is hidden in
        // all these cases.
        const bool offersPass = leadsToPass_ && !HasEventPass(events.GetEventPlayData(guid_));
        view->SetOffers(CostOfEventWare(Session(), ticketOfferId_),
                        offersPass ? TicketsWithPass(events.GetEventPremiumOffer(guid_, false)) : -1);
        UpdateVideo();
        untilClosed += AdsManager::onRewardedVideoAvailabilityChangedEvent().Connect([this](bool) { UpdateVideo(); });
        // EventPurchase() calls back after a successful purchase alone, so the popup stays open
        // after a failed one and the player can choose again.
        untilClosed += view->buyBtn->onClick.Connect(
            [this] { flow_.Start(EventPurchase(Session(), ticketOfferId_, guid_, [this] { Stop(); }), view.Get()); });
        untilClosed += view->watchAdButton->onClick.Connect([this] {
            ShowRewardedVideo(video_, Context(), AdPlacements::EventTicket, [this](const auto&) { Stop(); });
        });
        untilClosed += view->btnEventPass->onClick.Connect([this] {
            // Must be set before Stop(), since the callback given to the slot reads it to decide
            // whether to go on to the pass.
            WantsEventPass = true;
            Stop();
        });
        StartRoutine(CloseWithEvent());
    }

    // Compares the server's time with the event's end once per frame, so that the offer doesn't
    // outlast the event. The loop also ends when the popup stops for another reason.
    Routine CloseWithEvent() {
        while (IsPresenting() && PluginManager::ServerTime() < end_) co_await NextFrame();
        Stop();
    }

    void UpdateVideo() {
        // The player's ad data is observed from Setup() on, so a change can arrive before there is
        // a view.
        if (!IsPresenting() || !view) return;
        view->watchAdButton->Object().SetActive(IsVideoOffered(AdPlacements::EventTicket));
        view->adRewardState->SetCapped(Session().shopManager()->IsAdPlacementCapped(AdPlacements::EventTicket));
    }

    const std::string guid_;
    const Time end_;
    const EntityId ticketOfferId_;
    const bool leadsToPass_;
    PurchaseFlow flow_{*this, Context()};
    PopupSlot video_{*this};
};

class EventTicketsRewardPresenter : public ScreenPresenter<PopupEventTicketsReward> {
public:
    EventTicketsRewardPresenter(const ScreenContext& context, int tickets)
        : ScreenPresenter(context), tickets_(tickets) {}

private:
    void OnViewOpened() override { view->ticketAmount->SetText(UIConfiguration::FormatQuantity(tickets_)); }

    const int tickets_;
};

}  // namespace

// Shows nothing when there is no ticket offer for the event, and onEventPass isn't called then. An
// empty onEventPass keeps the pass button hidden, so WantsEventPass stays false and the empty
// function isn't called.
void ShowEventTickets(PopupSlot& slot, const ScreenContext& context, const EventInstance& event,
                      std::function<void()> onEventPass) {
    const EntityId offer = context.Session().eventManager()->GetEventTicketOffer(event.guid);
    if (!IsSet(offer)) return;
    slot.Show(std::make_shared<EventTicketsPresenter>(context, event, offer, onEventPass != nullptr),
              [onEventPass](EventTicketsPresenter& popup) {
                  if (popup.WantsEventPass) onEventPass();
              });
}

void ShowEventTicketsReward(PopupSlot& slot, const ScreenContext& context, int tickets) {
    slot.Show(std::make_shared<EventTicketsRewardPresenter>(context, tickets));
}

// Sample values for the preview: a cost of 20 gems and a pass with 5 tickets. A negative count
// would hide the pass button.
FAKE_PRESENTER(PopupEventTickets,
               [](PopupEventTickets& view) { view.SetOffers(UIConfiguration::FormatCost(20, Currency::Gems), 5); })
FAKE_PRESENTER(PopupEventTicketsReward, [](PopupEventTicketsReward& view) {
    view.ticketAmount->SetText(UIConfiguration::FormatQuantity(3));
    view.staysOpen = true;
})

}  // namespace Korrund
