/*
 * Shows the login and, when it leads to the lobby or a match, prepares the game for the player.
 * Begin starts the search for the public address, waits for a push token if there is none, and
 * shows the developer login or the usual one. End judges the outcome by the next machine state
 * and, after a login, loads the static data and names the player to the analytics services.
 * Tracking parameters are built anew for each request from what is known by then, so they are sent
 * again when the address or the token arrives late.
 */
#include "Tovrenn.Runtime/app/states/LoginState.h"

#include <arpa/inet.h>

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Engine/Platform.h"
#include "Engine/Scenes.h"
#include "Engine/WebRequest.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "FirebaseWrapper.Runtime/AppsFlyersManager.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "FirebaseWrapper.Runtime/CrashReporter.h"
#include "FirebaseWrapper.Runtime/MessagingManager.h"
#include "FirebaseWrapper.Runtime/PerformanceManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/requests/Account.h"
#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "Tovrenn.Runtime/account/LoginDevPresenter.h"
#include "Tovrenn.Runtime/account/LoginLoadingPresenter.h"
#include "Tovrenn.Runtime/account/LoginPresenter.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/ServiceInitialisation.h"
#include "Tovrenn.Runtime/tutorial/session/NameCarryOver.h"
#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

constexpr const char* loginTrace = "LOGIN";

// inet_pton returns 1 only for a complete dotted IPv4 address, so an IPv6 address, an empty answer
// or a page of text is refused.
bool IsIpAddress(const std::string& text) {
    in_addr parsed;
    return inet_pton(AF_INET, text.c_str(), &parsed) == 1;
}

}  // namespace

void LoginState::Begin() {
    // The search may outlive an earlier visit to this state. Both tests keep a second visit from
    // starting another one beside it.
    if (playerIp_.empty() && !ipLookup_.Running()) ipLookup_ = Context().StartRoutine(FindPlayerIp());
    if (MessagingManager::Token().empty())
        registration_ = MessagingManager::onRegistered().Connect([this](const std::string&) {
            registration_.End();
            UpdateTrackingData();
        });
    PluginState::Begin();
    PerformanceManager::StartTrace(loginTrace);
    // An empty native value leaves the stored setting as it is.
    if (const std::string url = SettingsManager::GetNativeValue("loginurl"); !url.empty())
        SettingsManager::SetValue("gameclient", "loginurl", url);
    if (LoginDevPresenter::IsWanted()) {
        RPCManager::ClearAllQueues();
        Show(std::make_shared<LoginLoadingPresenter>(Views()), [this] {
            // The loading screen may finish after the state has been left, and no login may open
            // then.
            if (IsActive()) Show(std::make_shared<LoginDevPresenter>(Views(), *this));
        });
        return;
    }
    Scenes::Load("login", LoadMode::Replace);
    RPCManager::ClearAllQueues();
    Show(std::make_shared<LoginPresenter>(Views(), *this));
}

void LoginState::Show(std::shared_ptr<PresenterBase> presenter, std::function<void()> onFinished) {
    presenter_ = std::move(presenter);
    presenter_->Step();
    presenter_->Present(std::move(onFinished));
}

void LoginState::End() {
    PluginState::End();
    // The state that comes next is the only sign of success here: any name but these two counts as
    // a login that was not completed.
    const std::string next = PluginManager::MachineState();
    const bool hasLoggedIn = next == "lobby" || next == "match";
    if (hasLoggedIn) OnLoggedIn();
    // The attribute has to be set before the trace stops, because a stopped Firebase trace takes
    // no more attributes.
    PerformanceManager::SetAttribute(loginTrace, "result", hasLoggedIn ? "true" : "false");
    presenter_ = nullptr;
    PerformanceManager::StopTrace(loginTrace);
}

void LoginState::OnLoggedIn() {
    DeviceKeys::VersionMismatchCount.Set(0);
    const PlayerDoc& player = Context().CurrentSession()->playerDoc();
    CardRenderer::Clear();
    try {
        StaticDataManager::Init(player.initId, player.serverSetupId);
    } catch (const std::exception& exception) {
        // Without static data the rest is skipped: the player is not identified, no login event is
        // logged and no name is carried over.
        PluginManager::FatalError(PluginManager::ContentLoadingFailed, exception.what());
        return;
    }
    // Identification comes before the login events, so that they are logged under this user.
    // Without a user ID the events are still sent.
    if (!AuthManager::UserID().empty()) IdentifyPlayer();
    UpdateTrackingData();
    AnalyticsManager::LogEvent(AnalyticsManager::EventLogin);
    AppsFlyersManager::LogEvent("af_login");
    KeptForTheRun<NameCarryOver>().Begin(*Context().CurrentSession()->playerManager());
}

void LoginState::IdentifyPlayer() {
    const std::string user = AuthManager::UserID(), debug = ServiceInitialisation::IsTestBuild() ? "True" : "False";
    AnalyticsManager::SetUserProperty("debug", debug);
    AppsFlyersManager::SetExtraData({{"debug", debug}});
    AnalyticsManager::SetUserId(user);
    AnalyticsManager::SetUserProperty("user_id", user);
    if (AppsFlyersManager::Enabled()) {
        AppsFlyersManager::SetCustomerID(user);
        if (const std::string& id = AppsFlyersManager::AppsFlyerID(); !id.empty())
            AnalyticsManager::SetUserProperty("AppsFlyer_ID", id);
    }
    CrashReporter::SetUserId(user);
}

// --- data sent to the servers

std::string LoginState::GetTrackingParameters(const std::string& userId) {
    // An empty userId stands for the current user. The address has a placeholder until the search
    // succeeds, while an unknown push token or advertising ID is left out altogether.
    Params data{{"customer_user_id", userId.empty() ? PluginManager::GetUserId() : userId},
                {"platform", "android"},
                {"os", System::GetOSVersion()},
                {"locale", System::GetLanguageLocaleCode()},
                {"country", System::GetCountryCode()},
                {"ip", playerIp_.empty() ? "0.0.0.0" : playerIp_}};
    if (const std::string& token = MessagingManager::Token(); !token.empty()) data.Set("notification_token", token);
    if (AppsFlyersManager::Enabled()) data.Set("appsflyer_id", AppsFlyersManager::AppsFlyerID());
    if (const std::string& id = Platform::Facts().advertisingId; !id.empty()) data.Set("advertising_id", id);
    // Drops the opening brace of the JSON and puts back a brace with a blank: {"a":"b"} becomes {
    // "a":"b"}.
    return "{ " + ToJson(data).substr(1);  // the servers have always been sent a blank behind the brace
}

void LoginState::UpdateTrackingData() {
    // Before the login nothing is sent. An address or token found by then is not lost, since
    // OnLoggedIn calls this again.
    if (PluginManager::IsPlayerLoggedIn()) Send(Requests::SetTrackingData, {GetTrackingParameters("")});
}

// Remote configuration can replace the first service; the others are tried in turn.
std::string LoginState::IpServiceUrl() const {
    const auto& others = BuildSettings::AlternateIpServiceUrls;
    // With three alternates, failures 1, 2 and 3 lead to entries 0, 1 and 2, and a fourth wraps
    // round to entry 0. The first service is not tried again.
    if (ipServices_ > 0) return others[(ipServices_ - 1) % std::size(others)];
    const std::string url = RemoteConfigManager::GetValue<std::string>("ip_service_url");
    return url.empty() ? TextOf(NATIVE(LocalServices)()) + "ip" : url;
}

// Runs on after the login: the tracking data is sent again once the address is known.
Routine LoginState::FindPlayerIp() {
    while (true) {
        WebRequest request(IpServiceUrl());
        request.timeout = 5;
        request.Send();
        // The reference stays valid while the routine is suspended, because the request lives in
        // the routine's own frame.
        std::function<bool()> done = [&request] { return request.IsDone(); };
        co_await Until(std::move(done));
        std::string answer = request.Text();
        // A line break at the end of the answer would make the address check fail.
        std::erase_if(answer, [](char c) { return c == ' ' || c == '\r' || c == '\n'; });
        // A request can succeed and still bring something other than an address, so the text is
        // checked as well.
        if (request.ErrorText().empty() && IsIpAddress(answer)) {
            playerIp_ = answer;
            break;
        }
        ipServices_++;
        // There is no limit to the attempts; the pause keeps a device without a connection from
        // asking without a break.
        co_await RealSeconds(1);
    }
    UpdateTrackingData();
}

}  // namespace Korrund
