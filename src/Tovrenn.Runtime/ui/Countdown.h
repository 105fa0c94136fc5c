#pragma once

#include <functional>

#include "Engine/Component.h"
#include "base/Time.h"

namespace Korrund {

// Shows the time that is left until a moment of the servers' clock, on the label beside it.
class Countdown : public Component {
public:
    std::function<void()> onTimeReached;  // called once for each new end time

    Time Eta() const { return eta_; }
    void SetEta(Time eta);

    void Enabled();
    void Update();

private:
    Time eta_;
    float sinceRefresh_ = 1;  // seconds; 1 makes it refresh in the first frame
    bool reached_ = false;
};

}  // namespace Korrund
