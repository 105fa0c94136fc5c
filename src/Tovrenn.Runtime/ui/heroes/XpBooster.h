#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/rewards/AdRewardState.h"

namespace Korrund {

// A hero's experience booster is active first, then cools down, and can then be activated again.
ENUM(EBoosterState, active, cooldown, ready)

EBoosterState BoosterStateAt(Time now, Time endTime, Time resetTime);

// Shows the child with the name of the booster's state, and changes the state when its time is over.
class XpBooster : public StateSelector {
public:
    Ref<Countdown> xpBoostTimer, xpBoostCooldown;
    Ref<Button> watchAdBtn;  // visible while the booster is ready
    Ref<AdRewardState> xpBoosterAd;
    PARTS(xpBoostTimer, xpBoostCooldown, watchAdBtn, xpBoosterAd)

    void SetTimes(Time endTime, Time resetTime);
    void SetVideo(bool isOffered, bool isCapped);
    EBoosterState State() const { return state_; }

    void Created();

private:
    void RefreshBoosterState();

    Time endTime_, resetTime_;
    EBoosterState state_ = EBoosterState::active;
};

}  // namespace Korrund
