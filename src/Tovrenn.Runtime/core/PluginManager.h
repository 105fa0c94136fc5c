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

// What the native library measures, once a frame.
struct FrameStats {
    std::uint64_t latency = 0;   // milliseconds
    std::int64_t utcOffset = 0;  // milliseconds from the device's clock to the server's
};

// Moments of the player's match that are reported. Its result is in MatchManager by then.
ENUM(EMatchMoment, Request, Cancel, Play, Result)

// Where the player skipped the tutorial.
ENUM(SkipPlaces, None, Battle, Popup)

// The application object: it lives for the whole run, holds the state of the front end, starts, pumps and ends the
// native library, and follows what that reports.
class PluginManager : public Corvane::Component {
public:
    // What the program puts the application together from.
    struct Parts {
        std::vector<std::shared_ptr<PluginState>> states;  // the first one begins at once
        // Makes a session on the object that is to carry it; a session that can't be completed throws.
        std::function<ISession&(Corvane::SceneObject&)> session, localSession;
        std::function<std::string()> identity = [] { return std::string(); };  // the signed-in user's id
        std::function<void()> signOut = [] {};
        std::vector<std::function<void()>> callbacks;  // families that register with the library before it starts
    };

    explicit PluginManager(Parts parts);
    ~PluginManager() override;

    static PluginManager* Instance();

    static Corvane::Time ServerTime();
    static const std::string& DllState();  // as the library last reported it
    static std::string MachineState();
    static const FrameStats& Stats();
    static bool DllStarted();
    static bool IsPlayerLoggedIn();
    static bool IsLocalSession();                                    // the tutorial's: no server knows of it
    static Corvane::Time AppInForegroundTime();                      // when it last came back from a pause
    static const std::optional<MatchResultData>& LastMatchResult();  // of the last one that the player took part in

    static Corvane::Signal<>& OnPlayerLogin();
    static Corvane::Signal<>& OnPlayerLogout();
    static Corvane::Signal<const std::string&>& OnDllStateChanged();
    static Corvane::Signal<const std::string&>& OnFrontEndStateChanged();
    static Corvane::Signal<EMatchMoment>& OnMatchMoment();
    static Corvane::Signal<SkipPlaces>& OnTutorialSkipped();

    static std::string GetUserId();
    static bool IsTutorialCompleted();

    // Logs the error and has the library enter its error state with that code; in the error state it is only logged.
    static void FatalError(const std::string& errorCode, const std::string& nativeError);
    static void Reload();          // starts over, by way of the error state
    static bool GoToLobbyClean();  // from wherever the library is; true when it is on its way
    static void SkipTutorial(SkipPlaces place);
    static void DeleteAccount(const std::string& playerId);  // and what this device keeps of it

    static void StartGame();   // the intro; without an application object, the scene that makes one
    static void LeaveIntro();  // the terms are accepted: on to the tutorial, or to the login
    static void GoToLogin();   // by way of the intro for who hasn't come through it
    static void EnterTutorial();
    static void EnterMatchState();
    static void EnterLobbyState();
    static void EnterReplay(const std::string& file);
    static bool EnterReplayByLobby(const std::string& file);  // from a result, which the library has to leave first
    static void TestState();

    Corvane::Owned<GameInitialization> gameInitialization;  // once it has succeeded

    ISession* CurrentSession() const { return session_; }
    void CreateLocalSession();
    void InitializeDll();  // once the game is initialised

    // Fatal codes, which are also the names of their texts.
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

    void CreateSession(const std::function<ISession&(Corvane::SceneObject&)>& make);
    void RemoveSession();
    PluginState& FindState(std::string_view name) const;

    Parts parts_;
    std::unique_ptr<Corvane::ObjectStateMachine<PluginManager>> machine_;
    ISession* session_ = nullptr;
    bool sessionIsLocal_ = false;
    Corvane::Ref<Corvane::SceneObject> sessionObject_;
    Corvane::Subscriptions subscriptions_;
    DllFrameStats frameStats_{};
};

}  // namespace Korrund
