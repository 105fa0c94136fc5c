/*
 * Shows a reward as a chest slot with a state, a picture and the time until it can be opened.
 */
#include "Tovrenn.Runtime/lobby/battle/ChestPlace.h"

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"

namespace Korrund {

ELEMENT(ChestPlace);

void ChestPlace::SetReward(const MetaReward& reward) {
    chest->Object().SetActive(!reward.IsEmpty());
    // A repeated call with the same picture id doesn't load it again.
    if (!reward.IsEmpty() && reward.assetId != assetId_) chest->LoadAsset("chest/" + reward.assetId);
    assetId_ = reward.assetId;
    states->SetState(reward.IsEmpty()   ? "empty"
                     : reward.isLocked  ? "locked"
                     : reward.IsReady() ? "ready"
                                        : "unlocking");
    timeLeft->SetEta(reward.Eta());
    // The slot turns to ready by itself, without another SetReward.
    timeLeft->onTimeReached = [this] { states->SetState("ready"); };
    if (duration)
        duration->SetText(
            UIConfiguration::GetFormatedTimeSpan(static_cast<std::int64_t>(reward.consumeCooldown * 1000)));
}

}  // namespace Korrund
