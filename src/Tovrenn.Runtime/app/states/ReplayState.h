#pragma once

#include "Tovrenn.Runtime/app/states/ClearedSceneState.h"

namespace Korrund {

// The way into a recorded match: it waits for a file that is still being written, and hands over to the match's state.
// What can't be played leads to the lobby.
class ReplayState : public ClearedSceneState<ReplayStateBase> {
public:
    void Begin() override;

private:
    void UpdateCleared() override;
};

}  // namespace Korrund
