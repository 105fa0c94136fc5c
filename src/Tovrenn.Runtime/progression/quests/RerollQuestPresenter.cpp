/*
 * Asks whether to reroll a quest and shows what that costs now. IsRerollFree compares the next
 * free reroll with the server's time, and both the price and the popup's two looks follow from it.
 */
#include "Tovrenn.Runtime/progression/quests/RerollQuestPresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

VIEW(PopupQuestReroll);

bool IsRerollFree(IQuestManager& quests) {
    return quests.GetNextFreeReroll() <= PluginManager::ServerTime();
}

ShopPrice RerollPrice(IQuestManager& quests) {
    const GInitialTransaction* economy = StaticDataManager::GetInitialTransaction();
    // The price is also 0 when the economy data can't be found.
    return {economy && !IsRerollFree(quests) ? economy->questSkipPrice : 0, Currency::Gems};
}

void PopupQuestReroll::SetFree() {
    freehint->SetActive(true);
    // An empty time hides the countdown.
    nextFreeGroup->SetEnd({});
    price->SetText(Localisation::GetLocaleText("gui", "lobby_free"));
}

void PopupQuestReroll::SetPrice(const ShopPrice& cost, Time nextFree) {
    freehint->SetActive(false);
    nextFreeGroup->SetEnd(nextFree);
    price->SetText(UIConfiguration::FormatCost(cost.Quantity, cost.Currency));
}

void RerollQuestPresenter::OnViewOpened() {
    Refresh();
    // If the wait ends while the popup is open, the price gives way to the free offer.
    view->nextFreeGroup->timer->onTimeReached = WhileAlive([this] { Refresh(); });
    untilClosed += view->onResult.Connect([this](bool answer) { Result = answer; });
}

void RerollQuestPresenter::Refresh() {
    IQuestManager& quests = *Session().questManager();
    IsRerollFree(quests) ? view->SetFree() : view->SetPrice(RerollPrice(quests), quests.GetNextFreeReroll());
}

// Sample data: 10 gems, and 19,200 seconds, which is 5 hours and 20 minutes.
FAKE_PRESENTER(PopupQuestReroll, [](PopupQuestReroll& view) {
    view.SetPrice({10, Currency::Gems}, PluginManager::ServerTime().AddSeconds(19'200));
})

}  // namespace Korrund
