/*
 * Decides by the code in `Error` how a visit to the error screen runs. FirstUpdate either asks for
 * a new login at once, refreshes the configuration or shows a message; closing the message usually
 * asks for the login, too. Such a request only sets `requestRelogin_`, and Update carries it out
 * when the visit has lasted long enough. `previousError_` outlives the visit, so that repeated
 * version mismatches can be recognised.
 */
#include "Tovrenn.Runtime/app/states/ErrorState.h"

#include "Corvane.Recorder/RecorderManager.h"
#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Engine/Engine.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/ServerStatus.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/ServiceInitialisation.h"
#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"
#include "base/Format.h"

namespace Korrund {
namespace {

constexpr float shortestVisit = 5;              // seconds, before the next login
constexpr std::int64_t afterPause = 30 * 1000;  // milliseconds after a pause in which a lost connection isn't reported

}  // namespace

void ErrorState::Begin() {
    RecorderManager::CancelRecording();
    // Makes answers to questions of earlier visits recognisable as outdated.
    visit_++;
    requestRelogin_ = false;
    seconds_ = 0;
    cover_.Show(Views(), 0);
    PluginState::Begin();
}

void ErrorState::Update(float seconds) {
    PluginState::Update(seconds);
    seconds_ += seconds;
    // A login requested after one second still waits until more than five have passed, so failing
    // logins can't follow each other in quick succession.
    if (requestRelogin_ && seconds_ > shortestVisit) GoToLogin();
}

void ErrorState::End() {
    PluginState::End();
    message_.Dispose();
    cover_.Release();
}

void ErrorState::FirstUpdate() {
    // Stores this visit's error for the next one and yields the one before. Changes made to
    // `Error` further down aren't included unless they are stored separately.
    const std::string previous = std::exchange(previousError_, Error);
    // With a return to the game 12 seconds ago a lost connection leads silently to the login;
    // after 45 seconds the message is shown.
    const bool wasInPocket = Time::Now() - PluginManager::AppInForegroundTime() < afterPause;
    if (Error == "Disconnect" && wasInPocket) {
        requestRelogin_ = true;
        return;
    }
    if (Error == "VersionMismatch") {
        // The first mismatch in a row only refreshes the configuration. If the login then fails in
        // the same way, the mismatch is counted and shown.
        if (previous != Error) return RefreshConfig();
        CountVersionMismatch();
    }
    // This may change `Error`, so it must come before ShowMessage picks the text.
    if (Error == "Unknown") CheckMaintenance();
    if (Error == "ConnectionRefused") AnalyticsManager::LogEvent("server_refusing_popup");
    ShowMessage();
}

// A new version may have moved the servers: the next login then uses the new address.
void ErrorState::RefreshConfig() {
    const auto answer = [this, visit = visit_](bool succeeded) {
        // The answer may arrive when this state has ended, or even during a later visit, and must
        // not act on that one.
        if (!IsActive() || visit != visit_) return;
        if (succeeded)
            requestRelogin_ = true;
        else
            ShowMessage();
    };
    RemoteConfigManager::UpdateValues(answer, true);
}

void ErrorState::CountVersionMismatch() {
    const int count = DeviceKeys::VersionMismatchCount.Get() + 1;
    DeviceKeys::VersionMismatchCount.Set(count);
    // The first counted mismatch keeps its code and leads to the store. From the second on, the
    // player gets another text and the help page.
    if (count >= 2) previousError_ = Error = "RepeatedVersionMismatch";
}

void ErrorState::CheckMaintenance() {
    ServerStatus::UpdateServerStatus([](const auto&) {});  // a maintenance may have begun since the lobby last checked
    if (const auto& status = ServerStatus::Current(); status && status->IsMaintenance()) Error = "ServerMaintenance";
}

std::string ErrorState::Text() const {
    if (Error != "ServerMaintenance") return Localisation::GetLocaleText("gui", Error);
    const Time end = ServerStatus::Current()->GetMaintenanceUTCEnd();
    // An end that has already passed would mislead the player, so the text without a time is used.
    if (end <= Time::Now()) return Localisation::GetLocaleText("gui", "Maintenance");
    // The inner call turns the time into text, the outer one puts it into the translated sentence.
    return Format(Localisation::GetLocaleText("gui", Error), Format("{0:f}", end));
}

void ErrorState::ShowMessage() {
    message_.Show(std::make_shared<MessagePresenter>(Views(), Text()),
                  [this](MessagePresenter&) { OnMessageClosed(); });
}

void ErrorState::OnMessageClosed() {
    // A message that closes after the state has ended must not open a page or ask for a login.
    if (!IsActive()) return;
    if (Error == "VersionMismatch") System::OpenStore(ServiceInitialisation::Build().IosAppId);
    if (Error == "RepeatedVersionMismatch") {
        // The next "VersionMismatch" then equals the previous error and is counted at once,
        // without another refresh of the configuration.
        previousError_ = "VersionMismatch";
        System::OpenURL(RemoteConfigManager::GetValue<std::string>("manual_update_help_url"));
    }
    if (Error == "AccountDeleted") return Engine::Quit();  // logging in again would create a new account
    requestRelogin_ = true;
}

void ErrorState::GoToLogin() {
    // Cleared first, so that Update doesn't ask again in the next frame.
    requestRelogin_ = false;
    if (DllUtil::IsInitialized()) PluginManager::GoToLogin();
}

}  // namespace Korrund
