#include "game/Application.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/ResourcesLoader.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "FirebaseWrapper.Runtime/PerformanceManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/core/PlayerSession.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/ServiceInitialisation.h"
#include "base/DebugLogger.h"
#include "base/Files.h"
#include "base/Owned.h"
#include "game/GameData.h"

namespace Korrund {
namespace {

using Corvane::AuthManager, Corvane::PerformanceManager, Corvane::RemoteConfigManager;

// Starts the native library at once: there is no content to initialise yet.
class ConfigurationState : public PluginState {
public:
    ConfigurationState() : PluginState("configuration") {}
    void Update(float) override { Context().InitializeDll(); }
};

// Starts the services, and goes on to the login without asking anything.
class IntroState : public PluginState {
public:
    IntroState() : PluginState("intro") {}
    void Begin() override {
        ContentInstancier::SetLoader(std::make_shared<Corvane::ResourcesLoader>(Corvane::ProgramFolder() / "content"));
        services_ = std::make_shared<ServiceInitialisation>();
        services_->Run([] { LoginManager::EnterLoginScreen(); });
    }
    void End() override { services_ = nullptr; }

private:
    Corvane::Owned<ServiceInitialisation> services_;
};

// Signs in who was here before, or a new player.
class LoginState : public PluginState {
public:
    LoginState() : PluginState("login") {}
    void Begin() override {
        if (AuthManager::UserID().empty())
            AuthManager::SignInAnomymously(Login, Report);
        else
            Login();
    }

private:
    static void Login() {
        AuthManager::GetToken([](const std::string& token) { LoginManager::UserTokenLogin(token, "{}"); }, Report,
                              true);
    }
    static void Report(const Corvane::Error& error) { Corvane::DebugLogger::LogException(error); }
};

// A state without anything to see or do. The number makes each a class of its own.
template <int>
class PlainState : public PluginState {
public:
    using PluginState::PluginState;
};

}  // namespace

Corvane::Ref<PluginManager> StartApplication() {
    Corvane::SceneFiles::SetFolder(Corvane::ProgramFolder() / "content");
    Corvane::Scenes::SetBuilder(Corvane::SceneFiles::Build);
    TrackedRequest::SetTraces(PerformanceManager::CreateTrace);
    SettingsManager::SetRemoteConfig({.initialized = RemoteConfigManager::Initialized,
                                      .getValue = RemoteConfigManager::GetValue<std::string>,
                                      .setDefaultValue = [](const std::string& key, const std::string& value) {
                                          RemoteConfigManager::SetDefaultValue(key, value);
                                      }});
    ConnectGameData(
        [](std::string_view table, std::string_view key) { return Corvane::Localisation::GetLocaleText(table, key); });
    PluginManager::Parts parts;
    parts.states = {std::make_shared<ConfigurationState>(),
                    std::make_shared<IntroState>(),
                    std::make_shared<PlainState<0>>("tutorial"),
                    std::make_shared<LoginState>(),
                    std::make_shared<PlainState<1>>("lobby"),
                    std::make_shared<PlainState<2>>("match"),
                    std::make_shared<ErrorState>(),
                    std::make_shared<PlainState<3>>("test"),
                    std::make_shared<ReplayState>(),
                    std::make_shared<PlainState<4>>("ReloadMatch")};
    parts.session = parts.localSession = PlayerSession::Create;
    parts.identity = AuthManager::UserID;
    parts.signOut = AuthManager::SignOut;
    parts.callbacks = {MatchManager::SetupDll};
    return &Corvane::Scenes::Persistent().AddObject("PluginManager").Add<PluginManager>(std::move(parts));
}

}  // namespace Korrund
