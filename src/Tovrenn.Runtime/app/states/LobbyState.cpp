/*
 * Loads the lobby behind a cover and takes it down again when the state ends. FirstUpdate starts a
 * loader, which gets the lobby presenter through GetPresenters; from then on changes of the native
 * library's state are passed to that presenter. End releases what was loaded, saves the
 * preferences and lets the next state decide about the music. Without a session nothing is loaded.
 */
#include "Tovrenn.Runtime/app/states/LobbyState.h"

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Corvane.Runtime/foundation/bundles/BackgroundDownloader.h"
#include "Corvane.Runtime/foundation/sound/MusicManager.h"
#include "FirebaseWrapper.Runtime/PerformanceManager.h"
#include "Tovrenn.Content/BundleMusicPlayer.h"
#include "Tovrenn.Runtime/account/reminders/LocalNotifications.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/lobby/LobbyLoadingPresenter.h"
#include "Tovrenn.Runtime/lobby/LobbyPresenter.h"

namespace Korrund {
namespace {

constexpr std::string_view lobbyTrace = "LOBBY_LOADING";

}  // namespace

void LobbyState::Begin() {
    PerformanceManager::StartTrace(lobbyTrace);
    PluginState::Begin();
    dllStates_ =
        PluginManager::OnDllStateChanged().Connect([this](const std::string& state) { OnStateChanged(state); });
    // Allows three background downloads at once from here on; End doesn't set the number back.
    Context().gameInitialization->backgroundDownloader->concurrentDownload = 3;
    cover_.Show(Views(), 0);
}

void LobbyState::FirstUpdate() {
    if (!Context().CurrentSession()) return;
    const auto loader = std::make_shared<LobbyLoadingPresenter>(Views(), [this] { return GetPresenters(); });
    loader_ = loader;
    music_ = BundleMusicPlayer(Context().gameInitialization->musicManager).PlayMusicLoop("Lobby", false);
    // Asks only while the device has no stored entry for notifications.
    if (!Preferences::HasKey(DeviceKeys::RegisterNotifications.key)) LocalNotifications::RequestNotifications();
    loader->Present([] { PerformanceManager::StopTrace(lobbyTrace); });
}

LoadUIOperation::Presenters LobbyState::GetPresenters() {
    // The loader calls this later, and the session may have ended since FirstUpdate tested it.
    if (!Context().CurrentSession()) return {};
    // Also kept in a member, so that OnStateChanged can reach it.
    lobbyPresenter_ = std::make_shared<LobbyPresenter>(Screens());
    return {lobbyPresenter_};
}

void LobbyState::OnStateChanged(const std::string& dllState) {
    // "requestmatch" switches the presenter's match request on and "lobby" switches it off; other
    // states leave it as it is. Changes before the presenter exists are dropped.
    if (lobbyPresenter_ && (dllState == "requestmatch" || dllState == "lobby"))
        lobbyPresenter_->SetRequestMatch(dllState == "requestmatch");
}

void LobbyState::End() {
    // Ends the trace for a player who leaves before the lobby was presented; otherwise the
    // loader's callback has already done so.
    PerformanceManager::StopTrace(lobbyTrace);
    PluginState::End();
    // Disconnected before the presenter is released, so no further change is handled during the
    // cleanup.
    dllStates_.End();
    loader_ = nullptr;
    lobbyPresenter_ = nullptr;
    // Saves what the lobby has shown. A session that has ended has saved its preferences itself.
    if (ISession* session = Context().CurrentSession()) session->prefsManager()->Save();
    music_ = nullptr;
    const std::string next = PluginManager::MachineState();
    // The tune goes on while a match is loaded, which then stops it.
    if (next != "match" && next != "Replay") Context().gameInitialization->musicManager->StopMusic(true);
    cover_.Show(Views(), 0);
    cover_.Release();
}

}  // namespace Korrund
