#pragma once

#include "Tovrenn.Runtime/core/PluginState.h"
#include "Tovrenn.Runtime/lobby/LobbyPage.h"
#include "Tovrenn.Runtime/ui/LoadingCover.h"

namespace Korrund {

// Between the matches. The loading screen stays until the lobby can be seen.
class LobbyState : public PluginState {
public:
    LobbyState() : PluginState("lobby") {}
    void Begin() override;
    void End() override;

private:
    LoadingCover cover_;
    Corvane::Owned<LobbyPagePresenter> page_;
    Corvane::Owned<Corvane::LoadingOperation> music_;
};

}  // namespace Korrund
