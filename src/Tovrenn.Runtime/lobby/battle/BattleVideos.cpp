/*
 * Connects the two video buttons of the battle page and keeps them in step with the ads on offer.
 * ConnectVideos runs when the page opens, and its subscriptions end when it closes. UpdateVideos
 * sets both buttons from the current state, first at the opening and again when the availability
 * or the placement data changes.
 */
#include "FirebaseWrapper.Runtime/AdsManager.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/lobby/battle/BattlePresenter.h"
#include "Tovrenn.Runtime/shop/Screens.h"

// The videos that give tokens for the pass or a booster for the hero.

namespace Korrund {

void BattlePresenter::ConnectVideos() {
    // The rewards arrive through the document.
    const auto watch = [this](const char* placement) {
        // Only the pointer is copied, so the placement's text must outlive the subscription.
        return [this, placement] {
            ShowRewardedVideo(videoPopup_, Context(), placement, [](const AdRewardedResponse&) {});
        };
    };
    untilClosed += view->onBpRewardAd.Connect(watch(AdPlacements::BattleTokens));
    untilClosed += view->heroLevelWidget->booster->watchAdBtn->onClick.Connect(watch(AdPlacements::XpBoost));
    // The flag is ignored because UpdateVideos asks about each placement separately.
    untilClosed += AdsManager::onRewardedVideoAvailabilityChangedEvent().Connect([this](bool) { UpdateVideos(); });
    UpdateVideos();
}

void BattlePresenter::UpdateVideos() {
    // The document observer from Setup isn't bound to an open page, so the view can be missing.
    if (!view) return;
    IShopManager& shop = *Session().shopManager();
    // The token video also needs the completed training, which the booster's video doesn't.
    view->SetBpTokenAdRewardEnabled(IsVideoOffered(AdPlacements::BattleTokens) &&
                                    Session().questManager()->IsTrainingCompleted());
    view->bpTokenAdRewardState->SetCapped(shop.IsAdPlacementCapped(AdPlacements::BattleTokens));
    view->heroLevelWidget->booster->SetVideo(IsVideoOffered(AdPlacements::XpBoost),
                                             shop.IsAdPlacementCapped(AdPlacements::XpBoost));
}

}  // namespace Korrund
