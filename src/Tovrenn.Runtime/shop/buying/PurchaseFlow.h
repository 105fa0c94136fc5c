#pragma once

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/core/ShopPrice.h"
#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

// What is bought, and in what its purchase differs from the others.
struct Purchase {
    enum class Reveal {
        None,      // the request is sent at once, and the screen waits for its answer
        Sequence,  // of whatever is granted; that one sends the request
        Chest      // of the one chest that the entry sells
    };
    struct Terms {
        Reveal reveal = Reveal::None;
        bool triesAgain = true;       // when he has got what he lacked
        bool alertsOfTokens = false;  // too few hero tokens are an alert, not a popup
        bool asksFirst = false;       // the question comes before the balance; to try again is to ask again
    };

    std::string filter{};  // for an entry that an event sells: which event
    EntityId entry = 0;    // the GShopEntry
    std::string guid{};    // of an offer; empty for a fixed entry
    ShopPrice price{};
    Terms terms{};
    std::string question{};  // empty for none
    // With a reveal: called with true as that opens. Without: called with the answer, if the screen is still presented.
    std::function<void(bool bought)> done{};
    std::function<void()> pay{};  // for what is no entry of the shop: the seller sends a request of his own
    std::function<void()> granted{}, revealed{};  // of a sequence: the goods have come; it has closed, with or without
};

// The one way from a tap on a price to the goods: balance, shortage popup, question, request, reveal. It is a member of
// the presenter that sells, and its reveal runs on when that closes.
//
//     PurchaseFlow flow_{*this, Context()};
//     flow_.Start({.entry = id, .price = price, .done = [this](bool) { Stop(); }}, view.Get());
class PurchaseFlow {
public:
    PurchaseFlow(Corvane::PresenterBase& seller, const ScreenContext& context)
        : seller_(seller), context_(context), popup_(seller), reveal_(seller, Corvane::PopupSlot::RunsOn) {}

    // `view` takes no input while an answer is awaited. Nothing happens meanwhile, or when the seller has closed.
    void Start(const Purchase& purchase, const Corvane::Ref<Corvane::IView>& view);

    Corvane::PopupSlot& RevealSlot() { return reveal_; }  // for a seller that shows the goods itself

private:
    void TellShortage(const Purchase& purchase);
    void Pay(const Purchase& purchase);

    Corvane::PresenterBase& seller_;
    const ScreenContext context_;
    Corvane::PopupSlot popup_, reveal_;
    Corvane::Ref<Corvane::IView> view_;
    bool isPaying_ = false;
};

std::string PurchaseQuestion(const std::string& name, const ShopPrice& price);  // "Buy … for …?"

}  // namespace Korrund
