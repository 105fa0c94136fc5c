// A question with a price: for skipping a tier of the pass, or a level of a hero's mastery.

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/seasons/pass/Screens.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"

namespace Korrund {

class PopupTierAdvance : public PopupQueryMessage {
public:
    Ref<Label> price;
    PARTS_FROM(PopupQueryMessage, price)

    void SetQuestion(const std::string& question, const ShopPrice& cost) {
        SetMessage(question);
        price->SetText(UIConfiguration::FormatCost(cost.Quantity, cost.Currency));
    }
};
VIEW(PopupTierAdvance);

// Keeps its own copies of the price and the question, so the caller's need not outlive the call.
class SkipTierPresenter : public PopupPresenter<PopupTierAdvance> {
public:
    SkipTierPresenter(const ScreenContext& context, const ShopPrice& price, std::string question)
        : PopupPresenter(context), price_(price), question_(std::move(question)) {}

    // Stays false if the popup closes without an answer, which therefore counts as a no.
    bool Result = false;

private:
    void OnViewOpened() override {
        view->SetQuestion(question_, price_);
        // The answer is only noted here; AskToSkipTier acts on it when the popup closes.
        untilClosed += view->onResult.Connect([this](bool result) { Result = result; });
    }

    const ShopPrice price_;
    const std::string question_;
};

void AskToSkipTier(PopupSlot& slot, const ScreenContext& context, const ShopPrice& price, std::string question,
                   std::function<void()> agreed) {
    // The callback receives the presenter that was shown and reads its Result, so `agreed` runs
    // after a yes and nothing is called after a no. `agreed` must not be empty, because it is
    // called without a test.
    slot.Show(std::make_shared<SkipTierPresenter>(context, price, std::move(question)),
              [agreed = std::move(agreed)](SkipTierPresenter& asked) {
                  if (asked.Result) agreed();
              });
}

FAKE_PRESENTER(PopupTierAdvance, [](PopupTierAdvance& view) {
    view.SetQuestion("Buy the next tier now?", {40, Currency::Gems});
})

}  // namespace Korrund
