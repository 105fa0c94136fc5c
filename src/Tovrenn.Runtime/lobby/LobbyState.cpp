/*
 * Covers the screen from the state's beginning until the lobby's page is ready; a failed loading
 * is fatal unless it was cancelled.
 */
#include "Tovrenn.Runtime/lobby/LobbyState.h"

#include "Tovrenn.Runtime/core/PluginManager.h"

namespace Korrund {

void LobbyState::Begin() {
    PluginState::Begin();
    cover_.Show(Views(), 0.8f);
    page_ = std::make_shared<LobbyPagePresenter>(Views(), Context().CurrentSession()->playerDoc());
    page_->Present();
    page_->Then([this] { cover_.Close(); },
                [](const Corvane::Error& error) {
                    if (dynamic_cast<const Corvane::Cancelled*>(&error)) return;  // the player is gone already
                    PluginManager::FatalError(PluginManager::ContentLoadingFailed, error.what());
                });
}

void LobbyState::End() {
    PluginState::End();
    page_ = nullptr;
    // If the state ends before the page is ready, the callback above hasn't closed the cover yet.
    cover_.Release();
}

}  // namespace Korrund
