#pragma once

#include <functional>

namespace Korrund {

class IPlayerManager;

// Transfers the name and the country that the player chose in the tutorial to his new account. There is one object for
// the run (KeptForTheRun).
class NameCarryOver {
public:
    void Begin(IPlayerManager& player);  // call after each login; skips players with a name

    // The lobby may open before the servers have responded. It must not ask for a name while this is true.
    bool IsUnderWay() const { return isUnderWay_; }
    std::function<void()> onAnswered;  // called once, whether or not the servers accept the name

private:
    bool isUnderWay_ = false;
};

}  // namespace Korrund
