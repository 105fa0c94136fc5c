/*
 * Connects the free chest's button to the slot selection, and switches the video offer in the
 * chest row by the player's context and the placement's cap.
 */
#include "FirebaseWrapper.Runtime/AdsManager.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/lobby/battle/BattlePresenter.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"

// The free chest, and the video that shortens the unlocking of the others.

namespace Korrund {

void BattlePresenter::ConnectChests() {
    untilClosed += view->freechest->onClick.Connect([this] { OnSlotSelected(MetaRewardsData::FreeChest); });
    // The reported value is ignored, because UpdateChestAdReward() works out the offer anew.
    untilClosed +=
        AdsManager::onRewardedVideoAvailabilityChangedEvent().Connect([this](bool) { UpdateChestAdReward(); });
    // The signal reports changes, so the first state must be set here.
    UpdateChestAdReward();
}

void BattlePresenter::UpdateChestAdReward() {
    view->chestRow->SetAdRewardEnabled(IsChestVideoOffered(Context()) &&
                                       !Session().shopManager()->IsAdPlacementCapped(AdPlacements::ChestTime));
}

}  // namespace Korrund
