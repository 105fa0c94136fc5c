#pragma once

#include "Corvane.Runtime/state/EnumStateMachine.h"
#include "Engine/Component.h"

namespace Korrund {

ENUM(AdPlacementState, available, capped)

// Shows on a video's button whether the daily limit is reached. State behaviours below it use the names
// "AdPlacement.available" and "AdPlacement.capped":
//
//     <Object id="adState" add="AdRewardState SelectorBehaviour" useDriveName="false">
//       <Label name="AdPlacement.available" …/> <Label name="AdPlacement.capped" …/>
class AdRewardState : public Component, public IStateMachineDriver {
public:
    void SetCapped(bool capped);

    EnumStateMachine<AdPlacementState>* StateMachine() override { return &stateMachine_; }

private:
    EnumStateMachine<AdPlacementState> stateMachine_{"AdPlacement", false, AdPlacementState::available};
};

}  // namespace Korrund
