#pragma once

#include <functional>

#include "Engine/Component.h"
#include "base/Time.h"

namespace Korrund {

// Shows on the label beside it the time that is left until a moment of the servers' clock.
class Countdown : public Corvane::Component {
public:
    std::function<void()> onTimeReached;  // once for each moment

    Corvane::Time Eta() const { return eta_; }
    void SetEta(Corvane::Time eta);

    void Enabled();
    void Update();

private:
    Corvane::Time eta_;
    float sinceRefresh_ = 1;  // seconds; it refreshes in its first frame
    bool reached_ = false;
};

}  // namespace Korrund
