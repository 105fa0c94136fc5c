#include "Tovrenn.Runtime/core/PluginManager.h"

#include <map>

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Engine.h"
#include "Engine/Input/Input.h"
#include "Engine/Platform.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/requests/Account.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Interop/NativeCallback.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Interop/Send.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Korrund {
namespace {

struct State {
    PluginManager* instance = nullptr;
    Signal<> onPlayerLogin, onPlayerLogout;
    Signal<const std::string&> onDllStateChanged, onFrontEndStateChanged;
    Signal<EMatchMoment> onMatchMoment;
    Signal<SkipPlaces> onTutorialSkipped;
    Subscription matchResult, replayRequest;  // set while waiting for the result or the replay
    std::string dllState;
    FrameStats frameStats;
    Time foregroundTime;
    std::optional<MatchResultData> lastMatchResult;
    std::map<std::type_index, std::shared_ptr<void>> keptForFeatures;
    double matchRequestTime = 0;  // time of the game clock
    bool hasRequestedMatch = false, dllStarted = false, hasLeftIntro = false, loggedIn = false;
} state;

// The preferences of the player who is logged in, or null.
PlayerPrefsManager* SessionPreferences() {
    ISession* session = state.instance ? state.instance->CurrentSession() : nullptr;
    return session ? session->prefsManager() : nullptr;
}

}  // namespace

std::shared_ptr<void>& detail::KeptByTheApplication(std::type_index type) {
    return state.keptForFeatures[type];
}

PluginManager::PluginManager(Parts parts) : parts_(std::move(parts)) {}

PluginManager::~PluginManager() = default;

void PluginManager::Created() {
    Scenes::KeepAcrossLoads(Object());
    state.instance = this;
    state.frameStats = {};
    subscriptions_ += state.onPlayerLogout.Connect([this] { RemoveSession(); });

    // The constructor enters the first state, before `machine_` is set.
    auto machine = std::make_unique<ObjectStateMachine<PluginManager>>(
        *this, std::vector<std::shared_ptr<ObjectState<PluginManager>>>(), false, parts_.states.front());
    machine_ = std::move(machine);
    for (std::size_t i = 1; i < parts_.states.size(); i++) machine_->AddState(parts_.states[i]);
    subscriptions_ +=
        machine_->onStateChanged.Connect([this] { state.onFrontEndStateChanged(machine_->CurrentState()->Name()); });
}

void PluginManager::Update() {
    machine_->Update(Clock::DeltaTime());
    if (state.dllStarted) {
        DllUtil::DllUpdate();
        NATIVE(GetFrameStats)(&frameStats_);
        state.frameStats = {frameStats_.latency, frameStats_.utcOffset};
    }
    if (Input::BackPressed() && gameInitialization && gameInitialization->viewManager)
        gameInitialization->viewManager->Quit();
}

void PluginManager::AppPaused(bool paused) {
    PauseDll(paused);
    if (!paused) state.foregroundTime = Time::Now();
}

void PluginManager::AppFocused(bool focused) {
    if (focused) PauseDll(false);
}

void PluginManager::PauseDll(bool paused) {
    if (state.dllStarted) Send(Requests::AppStateChanged, {paused ? "Paused" : "Running"});
}

void PluginManager::Destroyed() {
    subscriptions_.End();
    state.matchResult.End();
    state.replayRequest.End();
    if (std::exchange(state.dllStarted, false)) DllUtil::DllEnd();
    state.dllState.clear();
    state.keptForFeatures.clear();
    state.loggedIn = state.hasLeftIntro = state.hasRequestedMatch = false;
    state.instance = nullptr;
}

void PluginManager::InitializeDll() {
    if (state.dllStarted) return;
    NATIVE(SetErrorStateFunction)(NativeCallback<&PluginManager::OnErrorStateChange>);
    NATIVE(SetProxyStateFunction)(NativeCallback<&PluginManager::OnProxyState>);
    NATIVE(SetStartStateFunction)(NativeCallback<&PluginManager::OnStartChange>);
    LoginManager::SetupDll();
    LoginManager::SetReload(Reload);
    SettingsManager::SetupDll();
    for (const auto& registerFamily : parts_.callbacks) registerFamily();
    DllUtil::DllStart();
    state.dllStarted = true;
}

// --- the session

void PluginManager::CreateSession(const std::function<ISession&(SceneObject&)>& make) {
    RemoveSession();
    SceneObject& object = Scenes::Persistent().AddObject("Session");
    sessionObject_ = &object;
    try {
        session_ = &make(object);
    } catch (...) {
        RemoveSession();
        throw;
    }
}

void PluginManager::CreateLocalSession() {
    CreateSession(parts_.localSession);
    sessionIsLocal_ = true;
}

void PluginManager::RemoveSession() {
    session_ = nullptr;
    sessionIsLocal_ = false;
    if (sessionObject_) {
        sessionObject_->SetActive(false);  // ends its subscriptions now, before the next session starts
        sessionObject_->Destroy();
    }
    sessionObject_ = nullptr;
}

// --- states

PluginState& PluginManager::FindState(std::string_view name) const {
    for (const auto& one : parts_.states)
        if (one->Name() == name) return *one;
    throw Error("The front end has no state " + std::string(name));
}

PluginState* PluginManager::Enter(std::string_view name) {
    if (!state.instance || !state.instance->machine_) return nullptr;
    PluginState& next = state.instance->FindState(name);
    state.instance->machine_->SetCurrentState(&next);
    return &next;
}

void PluginManager::StartGame() {
    if (state.instance)
        Enter("intro");
    else
        Scenes::Load("game", LoadMode::Replace);
}

void PluginManager::LeaveIntro() {
    state.hasLeftIntro = true;
    IsTutorialCompleted() ? GoToLogin() : EnterTutorial();
}

void PluginManager::GoToLogin() {
    if (!state.hasLeftIntro) return StartGame();
    // If the library refuses, the login screen shows the error and lets the player try again.
    if (!LoginManager::EnterLoginScreen()) Enter("login");
}

void PluginManager::EnterTutorial() {
    Enter("tutorial");
}
void PluginManager::EnterMatchState() {
    Enter("match");
}
void PluginManager::EnterLobbyState() {
    Enter("lobby");
}
void PluginManager::TestState() {
    Enter("test");
}

void PluginManager::EnterReplay(const std::string& file) {
    if (auto* replay = dynamic_cast<ReplayStateBase*>(Enter("Replay"))) replay->replayFile = file;
}

bool PluginManager::EnterReplayByLobby(const std::string& file) {
    if (!DllUtil::IsInitialized() || !GoToLobbyClean()) return false;
    state.replayRequest = state.onDllStateChanged.Connect([file](const std::string& dllState) {
        const std::string wanted = file;  // a copy: End() destroys this lambda and what it captured
        state.replayRequest.End();
        if (dllState == "lobby") EnterReplay(wanted);
    });
    return true;
}

void PluginManager::ShowError(const std::string& identifier) {
    if (auto* shown = dynamic_cast<ErrorStateBase*>(Enter("Error"))) shown->Error = identifier;
}

// --- reports of the library

void PluginManager::OnErrorStateChange(const std::string& newState, const std::string& previousState) {
    OnStateChanged(newState, previousState, "error");
}
void PluginManager::OnProxyState(const std::string& newState, const std::string& previousState) {
    OnStateChanged(newState, previousState, "proxy");
}
void PluginManager::OnStartChange(const std::string& newState, const std::string& previousState) {
    OnStateChanged(newState, previousState, "start");
}

void PluginManager::OnStateChanged(const std::string& newState, const std::string& previousState,
                                   std::string_view kind) {
    state.dllState = newState;
    const bool inGame =
        newState == "lobby" || newState == "match" || newState == "matchresult" || newState == "requestmatch";
    bool complete = true;
    if (!state.loggedIn && kind == "proxy" && inGame) {
        // The session must exist before onPlayerLogin is sent, because its listeners use it. Without a complete session
        // the login stops here.
        try {
            state.instance->CreateSession(state.instance->parts_.session);
            state.loggedIn = true;
        } catch (const std::exception& exception) {
            complete = false;
            FatalError(exception.what(), "");
        }
        if (complete) Corvane::Guarded(state.onPlayerLogin);
    }
    if (state.loggedIn && ((kind == "error" && newState == "Error") || (kind == "start" && newState == "login"))) {
        state.loggedIn = false;
        state.onPlayerLogout();
    }
    if (complete) Follow(newState, previousState, kind);
    state.onDllStateChanged(newState);
}

void PluginManager::Follow(const std::string& newState, const std::string& previousState, std::string_view kind) {
    if (kind == "start") {
        if (newState == "intro") Enter("intro");
        if (newState == "login") {
            state.hasRequestedMatch = false;
            Enter("login");
        }
    } else if (kind == "proxy") {
        if (newState == "lobby") {
            if (std::exchange(state.hasRequestedMatch, false)) state.onMatchMoment(EMatchMoment::Cancel);
            Enter("lobby");
        } else if (newState == "requestmatch") {
            state.hasRequestedMatch = true;
            state.matchRequestTime = Clock::Time();
            state.onMatchMoment(EMatchMoment::Request);
            if (previousState != "matchresult") Enter("lobby");  // the lobby shows the wait for the match
        } else if (newState == "match") {
            if (std::exchange(state.hasRequestedMatch, false)) OnMatchPlay();
            Enter(MachineState() == "match" ? "ReloadMatch" : "match");
        } else if (newState == "matchresult") {
            OnMatchResult();
            Enter("match");
        }
    } else if (kind == "error" && newState == "Error") {
        state.hasRequestedMatch = false;
        ShowError(TextOf(NATIVE(GetErrorResult)()));
    }
}

// Counts only matches that the player takes part in, not those that he watches.
void PluginManager::OnMatchPlay() {
    const MatchGame* match = MatchGame::Instance();
    if (!match || !match->HumanPlayer()) return;
    PlayerPrefsManager* preferences = SessionPreferences();
    // After a long wait the player may have put the phone down.
    const bool hasWaited = Clock::Time() - state.matchRequestTime > 3;
    if (preferences && preferences->Vibration() && !match->Data.optInKi && hasWaited) Platform::Actions().vibrate();
    state.onMatchMoment(EMatchMoment::Play);
    if (preferences) preferences->SetMatchPlayedSinceLastAd(preferences->MatchPlayedSinceLastAd() + 1);
}

// The library may report the state "matchresult" before the match has its result.
void PluginManager::OnMatchResult() {
    if (MatchManager::MatchState() != EMatchState::Result) {
        state.matchResult = MatchManager::onStateChanged().Connect([](EMatchState matchState) {
            if (matchState != EMatchState::Result) return;
            state.matchResult.End();
            OnMatchResult();
        });
        return;
    }
    const auto& result = MatchManager::MatchResult();
    if (!result || !result->IsPlayedByPlayer()) return;
    state.lastMatchResult = result;
    state.onMatchMoment(EMatchMoment::Result);
}

// --- errors, and leaving states

void PluginManager::FatalError(const std::string& errorCode, const std::string& nativeError) {
    if (errorCode == ContentLoadingFailed) {
        Preferences::DeleteKey(DeviceKeys::BackgroundDownload.key);
        Preferences::Save();
    }
    DebugLogger::LogException(Error("FATAL " + errorCode + ": " + nativeError));
    if (MachineState() != "Error") NATIVE(RequestError)(errorCode.c_str());
}

void PluginManager::Reload() {
    NATIVE(RequestError)(ReloadCode);
}

bool PluginManager::GoToLobbyClean() {
    if (state.dllState == "requestmatch" || state.dllState == "match") return MatchManager::RequestQuitMatch();
    if (state.dllState == "lobby") {
        EnterLobbyState();
        return true;
    }
    if (state.dllState == "matchresult") return MatchManager::FinishMatchResult(1);
    if (state.dllState != "Error" && state.dllState != "error") FatalError("FINISH_MATCH_FAILED", "");
    return false;
}

bool PluginManager::IsTutorialCompleted() {
    return DeviceKeys::TutorialCompleted.Get() == 1 || (state.instance && !state.instance->parts_.identity().empty());
}

void PluginManager::SkipTutorial(SkipPlaces place) {
    if (MachineState() != "tutorial") return;
    DeviceKeys::TutorialCompleted.Set(1);
    Preferences::Save();
    if (DllUtil::IsInitialized() && !LoginManager::EnterLoginScreen()) Enter("login");
    if (place != SkipPlaces::None) state.onTutorialSkipped(place);
}

void PluginManager::DeleteAccount(const std::string& playerId) {
    ShowError("AccountDeleted");
    NATIVE(RequestError)("AccountDeleted");
    if (state.instance) state.instance->parts_.signOut();
    // The session stays until the library reports the error state.
    if (PlayerPrefsManager* preferences = SessionPreferences()) preferences->StopSaving();
    try {
        PlayerPrefsManager::DeletePlayer(playerId);
    } catch (const std::exception& exception) {
        DebugLogger::LogException(Error(std::string("Failed to delete player datas: ") + exception.what()));
    }
}

std::string PluginManager::GetUserId() {
    if (state.instance) {
        if (const std::string identity = state.instance->parts_.identity(); !identity.empty()) return identity;
        const ISession* session = IsLocalSession() ? nullptr : state.instance->session_;
        if (session && !session->playerDoc().loginid.empty()) return session->playerDoc().loginid;
    }
    const std::string json = DllUtil::JsonDocGet("/game/player/loginid");
    return json.empty() ? json : FromJson<std::string>(json);
}

// --- access for other classes

PluginManager* PluginManager::Instance() {
    return state.instance;
}
Time PluginManager::ServerTime() {
    return Time::Now().AddMilliseconds(state.frameStats.utcOffset);
}
const std::string& PluginManager::DllState() {
    return state.dllState;
}
std::string PluginManager::MachineState() {
    const bool ready = state.instance && state.instance->machine_;
    return ready ? state.instance->machine_->CurrentState()->Name() : std::string();
}
const FrameStats& PluginManager::Stats() {
    return state.frameStats;
}
bool PluginManager::DllStarted() {
    return state.dllStarted;
}
bool PluginManager::IsPlayerLoggedIn() {
    return state.loggedIn;
}
bool PluginManager::IsLocalSession() {
    return state.instance && state.instance->sessionIsLocal_;
}
Time PluginManager::AppInForegroundTime() {
    return state.foregroundTime;
}
const std::optional<MatchResultData>& PluginManager::LastMatchResult() {
    return state.lastMatchResult;
}
Signal<>& PluginManager::OnPlayerLogin() {
    return state.onPlayerLogin;
}
Signal<>& PluginManager::OnPlayerLogout() {
    return state.onPlayerLogout;
}
Signal<const std::string&>& PluginManager::OnDllStateChanged() {
    return state.onDllStateChanged;
}
Signal<const std::string&>& PluginManager::OnFrontEndStateChanged() {
    return state.onFrontEndStateChanged;
}
Signal<EMatchMoment>& PluginManager::OnMatchMoment() {
    return state.onMatchMoment;
}
Signal<SkipPlaces>& PluginManager::OnTutorialSkipped() {
    return state.onTutorialSkipped;
}

}  // namespace Korrund
