/*
 * Derives the booster's state from server time and two end times, and selects the matching child.
 * New times and either countdown running out lead to the same recalculation.
 */
#include "Tovrenn.Runtime/ui/heroes/XpBooster.h"

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/core/PluginManager.h"

namespace Korrund {

ELEMENT(XpBooster);

EBoosterState BoosterStateAt(Time now, Time endTime, Time resetTime) {
    // The boost is tested first, and an end time equal to now is over. With ends at 160 and 400,
    // time 100 is active, 160 is cooldown and 400 is ready.
    return endTime > now ? EBoosterState::active : resetTime > now ? EBoosterState::cooldown : EBoosterState::ready;
}

void XpBooster::Created() {
    xpBoostTimer->onTimeReached = xpBoostCooldown->onTimeReached = [this] { RefreshBoosterState(); };
}

void XpBooster::SetTimes(Time endTime, Time resetTime) {
    endTime_ = endTime;
    resetTime_ = resetTime;
    RefreshBoosterState();
}

void XpBooster::SetVideo(bool isOffered, bool isCapped) {
    watchAdBtn->Object().SetActive(isOffered);
    xpBoosterAd->SetCapped(isCapped);
}

void XpBooster::RefreshBoosterState() {
    state_ = BoosterStateAt(PluginManager::ServerTime(), endTime_, resetTime_);
    xpBoostTimer->SetEta(endTime_);
    xpBoostCooldown->SetEta(resetTime_);
    SetState(std::string(EnumName(state_)));
}

}  // namespace Korrund
