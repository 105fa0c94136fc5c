#pragma once

#include "Engine/Component.h"
#include "base/Signal.h"

namespace Korrund {

// Counts the victories in a row of one session: after three the player is asked how he likes the game.
class RattingManager : public Corvane::Component {
public:
    // One answer ends the questions for good; without one he is left in peace for a week.
    static bool ShouldPromtRating();

    void Created();

private:
    Corvane::Subscription stateChanges_;
};

}  // namespace Korrund
