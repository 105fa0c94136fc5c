#pragma once

#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/PictureLoader.h"

namespace Korrund {

// Tells what lies in a chest slot, by one of the states "empty", "locked", "unlocking" and "ready".
class ChestPlace : public Corvane::Component {
public:
    Corvane::Ref<Corvane::StateSelector> states;
    Corvane::Ref<PictureLoader> chest;
    Corvane::Ref<Countdown> timeLeft;
    Corvane::Maybe<Corvane::Label> duration;  // of unlocking it
    PARTS(states, chest, timeLeft, duration)

    void SetReward(const MetaReward& reward);

private:
    std::string assetId_;
};

}  // namespace Korrund
