#pragma once

#include "Tovrenn.Runtime/app/states/ClearedSceneState.h"

namespace Korrund {

// Leads into a recorded match. It waits for a file that is still being written, then enters the match state. A file
// that can't be played leads to the lobby.
class ReplayState : public ClearedSceneState<ReplayStateBase> {
public:
    void Begin() override;

private:
    void UpdateCleared() override;
};

}  // namespace Korrund
