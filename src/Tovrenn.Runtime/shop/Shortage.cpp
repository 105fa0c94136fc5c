/*
 * Decides whether the player can pay a price and, if not, opens the popup that names the missing
 * amount. WhenAffordable pays at once if the balance suffices; otherwise ShowShortage picks a
 * popup by currency and reports whether the shortage was resolved. Only the gold popup can resolve
 * it, by converting gems, and WhenAffordable then checks the price again. The amounts come from
 * MissingFor, which reads the current balance on each call.
 */
#include "Tovrenn.Runtime/shop/Shortage.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/shop/PriceTag.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {
namespace {

// 0 without a player, and for currencies that have no balance.
std::int64_t MissingFor(const ScreenContext& context, const ShopPrice& price) {
    const MetaPlayerData* player = context.Session().playerManager()->GetPlayerData();
    if (!player) return 0;
    // The result is negative when the player has more than enough: a price of 300 against 500 gold
    // gives -200. CanAfford therefore tests for 0 or less.
    const std::int64_t wanted = price.Quantity;
    switch (price.Currency) {
        case Currency::Gems:
            return wanted - player->gems;
        case Currency::Gold:
            return wanted - player->gold;
        case Currency::HToken:
            return wanted - player->heroTokens;
        default:
            return 0;
    }
}

// The localised text must have a place for one argument, the formatted amount.
std::string MissingText(std::string_view id, std::int64_t missing, EntityId resource) {
    return Format(Localisation::GetLocaleText("gui", id), UIConfiguration::FormatResourceById(missing, resource));
}

// Common base of the shortage popups. View has to provide SetMissing, and members of the base need
// this-> because it depends on the template parameter.
template <class View>
class ShortagePresenter : public PopupPresenter<View> {
public:
    ShortagePresenter(const ScreenContext& context, const ShopPrice& price)
        : PopupPresenter<View>(context), price(price) {}

protected:
    void OnViewOpened() override {
        this->view->SetMissing(Missing());
        // Logs the full price, not the shortfall: with 380 of 500 owned, the popup says 120 and
        // the event says 500.
        AnalyticsManager::LogEvent("not_enough_currency",
                                   {{AnalyticsManager::ParameterVirtualCurrencyName, EnumName(price.Currency)},
                                    {AnalyticsManager::ParameterQuantity, price.Quantity}});
    }
    // Computed anew on each call, so a balance that changes while the popup is open is taken into
    // account.
    int Missing() const { return static_cast<int>(MissingFor(this->Context(), price)); }

    const ShopPrice price;
};

// Offers exactly the missing gold for gems, at the price that the servers return.
class NotEnoughGoldPresenter : public ShortagePresenter<PopupNotEnoughGold> {
public:
    using ShortagePresenter::ShortagePresenter;
    // ShowShortage reads this when the popup closes. It stays false unless a conversion succeeded.
    bool Result = false;

private:
    void OnViewOpened() override {
        ShortagePresenter::OnViewOpened();
        // Shows the popup without a price first, which keeps the convert button disabled until the
        // quote arrives.
        view->SetPrice(std::nullopt);
        untilClosed += view->convertBtn->onClick.Connect([this] { Convert(); });
        Session().shopManager()->GetGemsForGold(Missing(), WhileAlive([this](std::optional<int> gems) {
                                                    // Without a quote the price stays empty and the
                                                    // button stays disabled.
                                                    if (!gems || !IsPresenting()) return;
                                                    priceToConvert_ = ShopPrice{*gems, Currency::Gems};
                                                    view->SetPrice(priceToConvert_);
                                                }));
    }

    void Convert() {
        const int gold = Missing();
        // The balance may have grown since the popup opened: with 500 wanted and 520 owned,
        // Missing() is -20 and nothing is left to convert.
        if (gold < 1 || !priceToConvert_) return;
        // Too few gems opens the gem popup and sends no request. No close callback is passed, so
        // the player has to press convert again afterwards.
        if (!CanAfford(Context(), *priceToConvert_)) return ShowShortage(gemShortage_, Context(), *priceToConvert_);
        // Stays blocked until OnConverted, so that a second press cannot request the conversion
        // twice.
        view->Block();
        Session().shopManager()->ConvertGemsToGold(gold,
                                                   WhileAlive([this, gold](bool done) { OnConverted(done, gold); }));
    }

    void OnConverted(bool done, int gold) {
        if (view) view->Unblock(false);
        // A failed conversion leaves the popup open with its price, so the player can try again.
        if (!done) return;
        AnalyticsManager::LogEvent("convert_gems",
                                   {{"gold_converted", gold},
                                    {"gems_converted", priceToConvert_->Quantity},
                                    {AnalyticsManager::ParameterPrice, price.Quantity},
                                    {AnalyticsManager::ParameterVirtualCurrencyName, EnumName(price.Currency)}});
        // Must be set before Stop(), because the close callback reads it.
        Result = true;
        Stop();
    }

    std::optional<ShopPrice> priceToConvert_;
    // A slot of its own, since this popup already occupies the caller's slot.
    PopupSlot gemShortage_{*this};
};

}  // namespace

void PopupNotEnoughGems::SetMissing(std::int64_t gems) {
    desc->SetText(MissingText("popup_convert_gems_tip", gems, StaticDataManager::GemsId));
}

void PopupNotEnoughHeroTokens::SetMissing(std::int64_t tokens) {
    desc->SetText(MissingText("popup_not_enough_hero_tokens_tip", tokens, StaticDataManager::HTokenId));
}

void PopupNotEnoughGold::SetMissing(std::int64_t gold) {
    desc->SetText(MissingText("popup_convert_gold_tip", gold, StaticDataManager::GoldId));
}

void PopupNotEnoughGold::SetPrice(const std::optional<ShopPrice>& quoted) {
    price->SetText(quoted ? UIConfiguration::FormatCost(quoted->Quantity, quoted->Currency) : "· · ·");
    convertBtn->SetInteractable(quoted.has_value());
}

NotEnoughCurrencyPresenter::NotEnoughCurrencyPresenter(IViewManager& viewManager, const ShopPrice& price)
    : QueryPresenter(viewManager,
                     Localisation::GetLocaleText(
                         "gui", price.Currency == Currency::Gold ? "not_enough_gold" : "not_enough_gems")) {}

// The player is checked separately because MissingFor also returns 0 without one, which would
// otherwise count as affordable.
bool CanAfford(const ScreenContext& context, const ShopPrice& price) {
    return context.Session().playerManager()->GetPlayerData() && MissingFor(context, price) <= 0;
}

// Judges each tag against the whole balance, not their sum: with 100 gems, tags of 60 and 80 both
// count as affordable. Call it again after the balance changes.
void MarkPricesTooHigh(const ScreenContext& context, SceneObject& shown) {
    for (PriceTag* tag : shown.GetAllInChildren<PriceTag>()) tag->SetAffordable(CanAfford(context, tag->Price()));
}

void ShowShortage(PopupSlot& slot, const ScreenContext& context, const ShopPrice& price,
                  std::function<void(bool resolved)> closed) {
    // Lets the popups report without checking whether the caller passed a callback.
    const auto tell = [closed = std::move(closed)](bool resolved) {
        if (closed) closed(resolved);
    };
    if (price.Currency == Currency::Gold)
        slot.Show(std::make_shared<NotEnoughGoldPresenter>(context, price),
                  [tell](NotEnoughGoldPresenter& popup) { tell(popup.Result); });
    else if (price.Currency == Currency::HToken)
        slot.Show(std::make_shared<ShortagePresenter<PopupNotEnoughHeroTokens>>(context, price),
                  [tell] { tell(false); });
    else
        slot.Show(std::make_shared<ShortagePresenter<PopupNotEnoughGems>>(context, price), [tell] { tell(false); });
}

// Without player data neither pay nor gaveUp is called. The slot is captured by reference and must
// outlive the popup; the other arguments are copied.
void WhenAffordable(PopupSlot& slot, const ScreenContext& context, const ShopPrice& price, std::function<void()> pay,
                    std::function<void()> gaveUp) {
    if (!context.Session().playerManager()->GetPlayerData()) return;
    if (CanAfford(context, price)) return pay();
    ShowShortage(slot, context, price, [&slot, context, price, pay, gaveUp](bool resolved) {
        if (!resolved) return gaveUp ? gaveUp() : void();
        context.Session().playerManager()->RequestRefreshingTopBar();
        // Starts over instead of paying directly, so pay runs only after the balance has passed
        // the check again.
        WhenAffordable(slot, context, price, pay, gaveUp);
    });
}

FAKE_PRESENTER(PopupNotEnoughGems, [](PopupNotEnoughGems& view) { view.SetMissing(120); })
FAKE_PRESENTER(PopupNotEnoughHeroTokens, [](PopupNotEnoughHeroTokens& view) { view.SetMissing(15); })
FAKE_PRESENTER(PopupNotEnoughGold, [](PopupNotEnoughGold& view) {
    // The sample needs a price as well, or its convert button would not be enabled by SetPrice.
    view.SetMissing(1380);
    view.SetPrice(ShopPrice{84, Currency::Gems});
})

}  // namespace Korrund
