/*
 * Maps a flag onto the state machine, which passes it to the state behaviours.
 */
#include "Tovrenn.Runtime/ui/rewards/AdRewardState.h"

#include "Engine/SceneFile/Element.h"

namespace Korrund {

ELEMENT(AdRewardState);

void AdRewardState::SetCapped(bool capped) {
    stateMachine_.SetCurrentState(capped ? AdPlacementState::capped : AdPlacementState::available);
}

}  // namespace Korrund
