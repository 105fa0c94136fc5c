/*
 * Sends one upgrade when the view opens and waits for the player's document to confirm it.
 * request_ marks the waiting: whichever comes first, the confirmation or the closing of the view,
 * completes it, and later changes are ignored. A local session completes it at once.
 */
#include "Tovrenn.Runtime/collection/card/CardUpgradePresenter.h"

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"

namespace Korrund {

CardUpgradePresenter::CardUpgradePresenter(const ScreenContext& context, MetaCard card, std::vector<CardStat> stats)
    : BlurObserverPresenter(context), card_(std::move(card)), stats_(std::move(stats)) {}

void CardUpgradePresenter::Setup() {
    Observe("/game/player/cards/**", &CardUpgradePresenter::OnCardChanged);
}

void CardUpgradePresenter::OnViewOpened() {
    view->SetCard(card_, stats_);
    request_ = TrackedRequest::TrackRequest("UpgradeCard");
    // A request that can't be sent closes the popup.
    if (!Session().cardManager()->UpgradeCard(card_.staticId)) return Stop();
    if (!PluginManager::IsLocalSession()) return;
    view->CardUpdated = true;  // in the tutorial no change of the document confirms the upgrade
    CompleteRequest();
}

void CardUpgradePresenter::OnCardChanged(const CardData& changed) {
    // Other changes of the card, such as its copies, also arrive here. From level 4 only level 5
    // or higher counts.
    if (!request_ || changed.slot != card_.slot || static_cast<int>(changed.level) <= card_.level) return;
    if (view) view->CardUpdated = true;
    CompleteRequest();
    using Analytics = AnalyticsManager;
    Analytics::LogEvent("card_upgrade", {{Analytics::ParameterItemId, std::to_string(card_.staticId)},
                                         {Analytics::ParameterVirtualCurrencyName, "Gold"},
                                         {Analytics::ParameterPrice, static_cast<int>(card_.upgradeGoldAmount)},
                                         {"level", card_.level + 1}});
}

void CardUpgradePresenter::CompleteRequest() {
    // Moving empties request_, so a second call does nothing.
    if (const auto request = std::move(request_)) request->Completed();
}

}  // namespace Korrund
