#pragma once

#include "Engine/Component.h"
#include "base/Time.h"

namespace Corvane {

class Label;

// Shows on the label beside it how much time has passed: 05, 01:05, 100:00.
class Timer : public Component {
public:
    bool autoStart = true;  // counts from the moment it is switched on

    void SetStartTime(Time start);

    void Enabled();
    void Update();

private:
    void Refresh();

    Time start_;
    float sinceRefresh_ = 0;  // seconds
    std::int64_t shown_ = -1;
};

}  // namespace Corvane
