#pragma once

#include "Engine/Component.h"
#include "base/Signal.h"

namespace Korrund {

// Counts consecutive victories in one session. After three the player is asked how he likes the game.
class RattingManager : public Component {
public:
    // Any answer ends the questions for good. Without an answer the next question comes a week later at the earliest.
    static bool ShouldPromtRating();

    void Created();

private:
    Subscription stateChanges_;
};

}  // namespace Korrund
