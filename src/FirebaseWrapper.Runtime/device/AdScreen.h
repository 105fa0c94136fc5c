#pragma once

#include <functional>

#include "Engine/Component.h"
#include "Engine/Ref.h"
#include "Engine/Routine.h"
#include "base/Signal.h"

namespace Corvane {

class Label;

// Covers the whole screen for some seconds. The button "skipAd" closes it early.
class AdScreen : public Component {
public:
    using Ended = std::function<void(bool watched)>;  // `watched`: shown to its end

    static void Show(int seconds, Ended ended);

    AdScreen(int seconds, Ended ended) : seconds_(seconds), ended_(std::move(ended)) {}
    void Created();

private:
    Routine CountDown();
    void End(bool watched);

    int seconds_;
    Ended ended_;
    Ref<Label> number_;
    Subscription skipped_;
};

}  // namespace Corvane
