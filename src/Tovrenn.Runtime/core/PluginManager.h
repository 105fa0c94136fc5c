#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Corvane.Runtime/state/ObjectStateMachine.h"
#include "Engine/Component.h"
#include "Tovrenn.Contract/clientdll.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/PluginState.h"
#include "base/Enum.h"
#include "base/Owned.h"
#include "base/Signal.h"
#include "base/Time.h"

namespace Korrund {

class GameInitialization;
struct MatchResultData;

// Values that the native library measures each frame.
struct FrameStats {
    std::uint64_t latency = 0;   // milliseconds
    std::int64_t utcOffset = 0;  // milliseconds by which the server's clock is ahead of the device's
};

// Reported moments of the player's match. At `Result`, MatchManager already has the match's result.
ENUM(EMatchMoment, Request, Cancel, Play, Result)

// The screen on which the player skipped the tutorial.
ENUM(SkipPlaces, None, Battle, Popup)

// The application object. It lives for the whole run, holds the state of the front end, starts, updates and ends the
// native library, and reacts to the library's states.
class PluginManager : public Component {
public:
    // The parts from which the program builds the application.
    struct Parts {
        std::vector<std::shared_ptr<PluginState>> states;  // the first one is entered at once
        // Creates a session on the given object. Throws when the session can't be completed.
        std::function<ISession&(SceneObject&)> session, localSession;
        std::function<std::string()> identity = [] { return std::string(); };  // the signed-in user's id
        std::function<void()> signOut = [] {};
        std::vector<std::function<void()>> callbacks;  // register callbacks before the library starts
    };

    explicit PluginManager(Parts parts);
    ~PluginManager() override;

    static PluginManager* Instance();

    static Time ServerTime();
    static const std::string& DllState();  // the library's state, as last reported
    static std::string MachineState();
    static const FrameStats& Stats();
    static bool DllStarted();
    static bool IsPlayerLoggedIn();
    static bool IsLocalSession();                                    // the tutorial's session, which no server knows
    static Time AppInForegroundTime();                               // time of the last return from a pause
    static const std::optional<MatchResultData>& LastMatchResult();  // of the last match that the player took part in

    static Signal<>& OnPlayerLogin();
    static Signal<>& OnPlayerLogout();
    static Signal<const std::string&>& OnDllStateChanged();
    static Signal<const std::string&>& OnFrontEndStateChanged();
    static Signal<EMatchMoment>& OnMatchMoment();
    static Signal<SkipPlaces>& OnTutorialSkipped();

    static std::string GetUserId();
    static bool IsTutorialCompleted();

    // Logs the error and puts the library into its error state with that code. If it is in the error state already, the
    // error is only logged.
    static void FatalError(const std::string& errorCode, const std::string& nativeError);
    static void Reload();          // restarts the game through the error state
    static bool GoToLobbyClean();  // works from any state of the library; returns whether the request was accepted
    static void SkipTutorial(SkipPlaces place);
    static void DeleteAccount(const std::string& playerId);  // also deletes the account's data on this device

    static void StartGame();   // enters the intro; without an application object, loads the scene that creates one
    static void LeaveIntro();  // called when the terms are accepted; goes on to the tutorial or the login
    static void GoToLogin();   // goes through the intro first if the player hasn't passed it in this run
    static void EnterTutorial();
    static void EnterMatchState();
    static void EnterLobbyState();
    static void EnterReplay(const std::string& file);
    static bool EnterReplayByLobby(const std::string& file);  // for results: leaves the match first
    static void TestState();

    Owned<GameInitialization> gameInitialization;  // set once the initialisation has succeeded

    ISession* CurrentSession() const { return session_; }
    void CreateLocalSession();
    void InitializeDll();  // called when the game is initialised

    // Fatal error codes, which are also the ids of their texts.
    static constexpr const char* ContentLoadingFailed = "CONTENT_LOADING_FAILED";
    static constexpr const char* MatchMissing = "MATCH_MISSING";
    static constexpr const char* ReloadCode = "RELOAD";

    void Created();
    void Update();
    void AppPaused(bool paused);
    void AppFocused(bool focused);
    void Destroyed();

private:
    static void OnErrorStateChange(const std::string& newState, const std::string& previousState);
    static void OnProxyState(const std::string& newState, const std::string& previousState);
    static void OnStartChange(const std::string& newState, const std::string& previousState);
    static void OnStateChanged(const std::string& newState, const std::string& previousState, std::string_view kind);
    static void Follow(const std::string& newState, const std::string& previousState, std::string_view kind);
    static void ShowError(const std::string& identifier);
    static void OnMatchPlay();
    static void OnMatchResult();
    static void PauseDll(bool paused);
    static PluginState* Enter(std::string_view name);

    void CreateSession(const std::function<ISession&(SceneObject&)>& make);
    void RemoveSession();
    PluginState& FindState(std::string_view name) const;

    Parts parts_;
    std::unique_ptr<ObjectStateMachine<PluginManager>> machine_;
    ISession* session_ = nullptr;
    bool sessionIsLocal_ = false;
    Ref<SceneObject> sessionObject_;
    Subscriptions subscriptions_;
    DllFrameStats frameStats_{};
};

}  // namespace Korrund
