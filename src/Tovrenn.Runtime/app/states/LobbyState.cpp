#include "Tovrenn.Runtime/app/states/LobbyState.h"

#include "Corvane.Runtime/foundation/sound/MusicManager.h"
#include "Tovrenn.Content/BundleMusicPlayer.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/PluginManager.h"

namespace Korrund {

void LobbyState::Begin() {
    PluginState::Begin();
    cover_.Show(Views(), 0.8f);
    page_ = std::make_shared<LobbyPagePresenter>(Screens());
    page_->Present();
    page_->Then([this] { cover_.Close(); },
                [](const Corvane::Error& error) {
                    if (dynamic_cast<const Corvane::Cancelled*>(&error)) return;  // the player is gone already
                    PluginManager::FatalError(PluginManager::ContentLoadingFailed, error.what());
                });
    music_ = BundleMusicPlayer(Context().gameInitialization->musicManager).PlayMusicLoop("Lobby", false);
}

void LobbyState::End() {
    PluginState::End();
    page_ = nullptr;
    cover_.Release();
    music_ = nullptr;
    Context().gameInitialization->musicManager->StopMusic();
}

}  // namespace Korrund
