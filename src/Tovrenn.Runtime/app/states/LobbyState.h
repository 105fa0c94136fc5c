#pragma once

#include "Tovrenn.Runtime/core/LoadingOperations.h"
#include "Tovrenn.Runtime/core/PluginState.h"
#include "Tovrenn.Runtime/ui/LoadingCover.h"

namespace Korrund {

class LobbyPresenter;

// The lobby between the matches. Each entry loads a new lobby behind the loading screen.
class LobbyState : public PluginState {
public:
    LobbyState() : PluginState("lobby") {}
    void Begin() override;
    void End() override;

protected:
    void FirstUpdate() override;

private:
    LoadUIOperation::Presenters GetPresenters();
    void OnStateChanged(const std::string& dllState);

    LoadingCover cover_;
    Subscription dllStates_;
    Owned<LoadingOperation> loader_, music_;
    std::shared_ptr<LobbyPresenter> lobbyPresenter_;  // disposed together with the loader
};

}  // namespace Korrund
