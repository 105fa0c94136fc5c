#pragma once

#include <functional>

namespace Korrund {

class IPlayerManager;

// Gives a new account the name that its player took in the tutorial, and his country. There is one for the run
// (KeptForTheRun).
class NameCarryOver {
public:
    void Begin(IPlayerManager& player);  // after each login; does nothing for who has a name, or took none

    // The lobby may be there before the servers' answer, and must not ask him meanwhile.
    bool IsUnderWay() const { return isUnderWay_; }
    std::function<void()> onAnswered;  // called once, whatever the answer

private:
    bool isUnderWay_ = false;
};

}  // namespace Korrund
