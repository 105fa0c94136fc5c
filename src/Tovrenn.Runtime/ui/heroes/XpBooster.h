#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/rewards/AdRewardState.h"

namespace Korrund {

// A hero's experience booster is active first, then cools down, and can then be activated again.
ENUM(EBoosterState, active, cooldown, ready)

EBoosterState BoosterStateAt(Corvane::Time now, Corvane::Time endTime, Corvane::Time resetTime);

// Shows the child with the name of the booster's state, and changes the state when its time is over.
class XpBooster : public Corvane::StateSelector {
public:
    Corvane::Ref<Countdown> xpBoostTimer, xpBoostCooldown;
    Corvane::Ref<Corvane::Button> watchAdBtn;  // visible while the booster is ready
    Corvane::Ref<AdRewardState> xpBoosterAd;
    PARTS(xpBoostTimer, xpBoostCooldown, watchAdBtn, xpBoosterAd)

    void SetTimes(Corvane::Time endTime, Corvane::Time resetTime);
    void SetVideo(bool isOffered, bool isCapped);
    EBoosterState State() const { return state_; }

    void Created();

private:
    void RefreshBoosterState();

    Corvane::Time endTime_, resetTime_;
    EBoosterState state_ = EBoosterState::active;
};

}  // namespace Korrund
