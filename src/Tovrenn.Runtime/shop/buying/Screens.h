#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.StaticData/EntityId.h"
#include "Tovrenn.StaticData/ShopPrice.h"

namespace Korrund {

// Describes what is bought, and how this purchase differs from others.
struct Purchase {
    enum class Reveal {
        None,      // no reveal: the request is sent at once, and the screen waits for the response
        Sequence,  // reveals everything that is granted; the reveal sends the request
        Chest      // reveals the single chest that the entry sells; the reveal sends the request
    };
    struct Terms {
        Reveal reveal = Reveal::None;
        bool triesAgain = true;       // after the player has got the missing currency, the purchase continues
        bool alertsOfTokens = false;  // missing hero tokens are reported by an alert instead of a popup
        bool asksFirst = false;  // asks the question before checking the balance; trying again repeats the question
    };

    std::string filter{};  // the event, for entries that belong to one
    EntityId entry = 0;    // entity of the GShopEntry
    std::string guid{};    // guid of an offer; empty for a permanent entry
    ShopPrice price{};
    Terms terms{};
    std::string question{};  // empty: no question is asked
    // With a reveal, it is called with true when the reveal opens. Without one, it is called with the result if the
    // screen is still presented.
    std::function<void(bool bought)> done{};
    std::function<void()> pay{};                  // sends a request of the seller's own, for items without a shop entry
    std::function<void()> granted{}, revealed{};  // for Sequence: items have arrived; reveal has closed
};

// All steps of a purchase after a tap on a price: balance, shortage popup, question, request, reveal. It is a member of
// the presenter that sells. The reveal stays open when that presenter closes.
//
//     PurchaseFlow flow_{*this, Context()};
//     flow_.Start({.entry = id, .price = price, .done = [this](bool) { Stop(); }}, view.Get());
class PurchaseFlow {
public:
    PurchaseFlow(PresenterBase& seller, const ScreenContext& context)
        : seller_(seller), context_(context), popup_(seller), reveal_(seller, PopupSlot::RunsOn) {}

    // `view` is disabled while the request is running. Calls during that time, or after the seller has closed, are
    // ignored.
    void Start(const Purchase& purchase, const Ref<IView>& view);

    PopupSlot& RevealSlot() { return reveal_; }  // for sellers that reveal the items themselves

private:
    void TellShortage(const Purchase& purchase);
    void Pay(const Purchase& purchase);

    PresenterBase& seller_;
    const ScreenContext context_;
    PopupSlot popup_, reveal_;
    Ref<IView> view_;
    bool isPaying_ = false;
};

std::string PurchaseQuestion(const std::string& name, const ShopPrice& price);  // returns "Buy … for …?"

}  // namespace Korrund
