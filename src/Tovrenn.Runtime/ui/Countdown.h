#pragma once

#include <functional>

#include "Engine/Component.h"
#include "base/Time.h"

namespace Korrund {

// Shows the time that is left until a moment of the servers' clock, on the label beside it.
class Countdown : public Corvane::Component {
public:
    std::function<void()> onTimeReached;  // called once for each new end time

    Corvane::Time Eta() const { return eta_; }
    void SetEta(Corvane::Time eta);

    void Enabled();
    void Update();

private:
    Corvane::Time eta_;
    float sinceRefresh_ = 1;  // seconds; 1 makes it refresh in the first frame
    bool reached_ = false;
};

}  // namespace Korrund
