// Announces and sells the paid lane of the current pass.

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/PassRules.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/requests/WarPass.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/seasons/pass/Screens.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/shop/buying/Screens.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/rewards/PassGifts.h"
#include "Tovrenn.StaticData/WarPass.h"

namespace Korrund {

// With a deal, its price takes the main label and the regular price moves to basicPrice; without
// one, basicPrice is emptied and the sales part hidden.
class PopupBuyBattlepass : public AnimatorView {
public:
    Ref<Label> price, basicPrice, discountValue;
    Ref<Countdown> seasonEnd, salesTimer;
    Ref<SceneObject> salesGo;
    Ref<Button> buyBtn;
    PARTS(price, basicPrice, discountValue, seasonEnd, salesTimer, salesGo, buyBtn)

    void SetOffer(int regularPrice, const std::optional<PassDeal>& deal) {
        price->SetText(UIConfiguration::FormatCost(deal ? deal->price : regularPrice, Currency::Gems));
        basicPrice->SetText(deal ? UIConfiguration::FormatCost(regularPrice, Currency::Gems) : "");
        salesGo->SetActive(deal.has_value());
        if (!deal) return;
        salesTimer->SetEta(deal->end);
        // Passes the share that is still to pay, not the part taken off: 300 instead of 500 gives
        // 0.6.
        discountValue->SetText(DiscountText(static_cast<float>(deal->price) / static_cast<float>(regularPrice)));
    }
};
VIEW(PopupBuyBattlepass);

class PopupNewBattlepass : public AnimatorView {
public:
    Ref<LocalizeText> battlepassName;
    Ref<PassGifts> contentObject;
    Ref<Button> activateBtn;
    PARTS(battlepassName, contentObject, activateBtn)

    void SetSeasonNumber(int season) { battlepassName->SetIdWithArgs("gui", "battlepass_n", {std::int64_t{season}}); }
};
VIEW(PopupNewBattlepass);

namespace {

// Gives the current pass while its paid lane can still be bought, otherwise null. RulesOf has to
// be tested first, because IsBought gets the dereferenced pass. The presenters ask again before
// each step of a purchase and keep only the id, since the current pass can change while a popup is
// open.
const WarPassData* PassOnSale(const ScreenContext& context) {
    const WarPassData* pass = context.Session().questManager()->GetCurrentWarpass();
    return RulesOf(pass) && !IsBought(*pass) ? pass : nullptr;
}

class BuyBattlepassPresenter : public PopupPresenter<PopupBuyBattlepass> {
public:
    // The pass must come from PassOnSale, as its rules are dereferenced here without a test. Price
    // and deal are fixed at this moment, so the popup, the question and the purchase all use the
    // same offer.
    BuyBattlepassPresenter(const ScreenContext& context, const WarPassData& pass)
        : PopupPresenter(context),
          passId_(pass.id),
          regularPrice_(RulesOf(&pass)->GetPrice()),
          deal_(RunningDeal(pass, PluginManager::ServerTime())) {}

private:
    int Price() const { return deal_ ? deal_->price : regularPrice_; }

    void OnViewOpened() override {
        view->SetOffer(regularPrice_, deal_);
        view->seasonEnd->SetEta(Session().questManager()->GetBattlepassEnd());
        // The end of the season closes the popup by itself; the end of the deal is noticed only
        // when the player taps the button.
        view->seasonEnd->onTimeReached = WhileAlive([this] { Stop(); });
        untilClosed += view->buyBtn->onClick.Connect([this] { OnBuy(); });
    }

    void OnBuy() {
        const WarPassData* pass = PassOnSale(Context());
        const bool isAsShown = pass && pass->id == passId_;
        // If another pass is current, the lane is already bought or the deal has run out, the
        // popup closes. It does not fall back to the regular price, which the player was not
        // offered as the price to pay.
        if (!isAsShown || (deal_ && deal_->end < PluginManager::ServerTime())) return Stop();
        const ShopPrice price{Price(), Currency::Gems};
        if (!CanAfford(Context(), price))  // checked here and not in flow_: the deal may end while the player buys gems
            return ShowShortage(shortage_, Context(), price, [this](bool resolved) {
                // Starts from the top, since the pass or the deal may have ended while the
                // shortage popup was open.
                if (resolved) OnBuy();
            });
        flow_.Start({.price = price,
                     .question = PurchaseQuestion(Localisation::GetLocaleText("gui", "seasonpass"), price),
                     .pay = [this] { BuyBattlepass(); }},
                    view.Get());
    }

    void BuyBattlepass() {
        // Looked up once more, because time passes between the tap and the player's answer to the
        // question.
        const WarPassData* pass = PassOnSale(Context());
        if (!pass || pass->id != passId_) return;
        const std::int32_t deal = deal_ ? BuyWarPassBody::RunningDeal : BuyWarPassBody::RegularPrice;
        // Built before the request and copied into the callback, so the log entry does not depend
        // on the pass still being there when the reply comes.
        const Params logged{{"item_id", "0"},
                            {"deal", std::to_string(deal)},
                            {"battepass_id", std::to_string(pass->entity)},
                            {"virtual_currency_name", "Gems"},
                            {"price", std::int64_t{Price()}}};
        view->Block();
        // Bound to the presenter's life and not to the open view, so a purchase is logged even if
        // the popup was closed in the meantime. That is why view and IsPresenting() are tested
        // before anything is shown. After a refusal the input is freed and the popup stays open
        // for another try.
        untilDisposed += Send(Requests::BuyWarPass, {pass->id, deal}, [this, logged](const Verdict& verdict) {
            if (verdict) AnalyticsManager::LogEvent("buy_battlepass", logged);
            if (view) view->Unblock(false);
            if (!verdict || !IsPresenting()) return;
            ShowPremiumActivated(flow_.RevealSlot(), Context());
            Stop();
        });
    }

    const std::string passId_;
    const int regularPrice_;
    const std::optional<PassDeal> deal_;  // the deal when the popup was opened
    PurchaseFlow flow_{*this, Context()};
    PopupSlot shortage_{*this};
};

class NewBattlepassPresenter : public PopupPresenter<PopupNewBattlepass> {
public:
    NewBattlepassPresenter(const ScreenContext& context, const WarPassData& pass)
        : PopupPresenter(context), battlepassId_(pass.id) {}

private:
    void OnViewOpened() override {
        IQuestManager& quests = *Session().questManager();
        view->SetSeasonNumber(quests.GetBattlepassSeasonNumber(battlepassId_));
        view->contentObject->SetContent(quests.GetWarpassPaidRewards(battlepassId_));
        // The purchase opens on top, in this presenter's own slot. When it closes, bought or not,
        // the announcement closes too; the same happens at once if the pass is no longer on sale.
        untilClosed +=
            view->activateBtn->onClick.Connect([this] { ShowBuyBattlepass(purchase_, Context(), [this] { Stop(); }); });
    }

    const std::string battlepassId_;
    PopupSlot purchase_{*this};
};

// Seller needs a constructor that takes the context and the pass. `closed` either goes to the slot
// or is called right here; it may be empty, and calling an empty std::function would throw.
template <class Seller>
void ShowWhileOnSale(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed) {
    if (const WarPassData* pass = PassOnSale(context))
        slot.Show(std::make_shared<Seller>(context, *pass), std::move(closed));
    else if (closed)
        closed();
}

}  // namespace

void ShowBuyBattlepass(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed) {
    ShowWhileOnSale<BuyBattlepassPresenter>(slot, context, std::move(closed));
}

void ShowNewBattlepass(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed) {
    ShowWhileOnSale<NewBattlepassPresenter>(slot, context, std::move(closed));
}

FAKE_PRESENTER(PopupBuyBattlepass, [](PopupBuyBattlepass& view) {
    // Shows the popup with a deal that has almost two days left, in a season with a good 26 days
    // to go.
    view.SetOffer(500, PassDeal{300, PluginManager::ServerTime().AddSeconds(170'000)});
    view.seasonEnd->SetEta(PluginManager::ServerTime().AddSeconds(2'300'000));
})

FAKE_PRESENTER(PopupNewBattlepass, [](PopupNewBattlepass& view) {
    view.SetSeasonNumber(7);
    view.contentObject->ShowSample();
})

}  // namespace Korrund
