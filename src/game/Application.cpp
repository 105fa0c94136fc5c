#include "game/Application.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/LocalizerFactories.h"
#include "Corvane.Runtime/foundation/bundles/BackgroundDownloader.h"
#include "Corvane.Runtime/foundation/bundles/HttpAssetBundleDownloader.h"
#include "Corvane.Runtime/foundation/debugging/DebugExtension.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "FirebaseWrapper.Runtime/PerformanceManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/core/BundleInitialisation.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/MatchAnalytics.h"
#include "Tovrenn.Runtime/core/PlayerSession.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/ServiceInitialisation.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Owned.h"
#include "game/GameData.h"

namespace Korrund {
namespace {

using Corvane::AuthManager, Corvane::PerformanceManager, Corvane::RemoteConfigManager;

// Finds the game's content and makes what lives for the whole run; then starts the native library.
class ConfigurationState : public PluginState {
public:
    ConfigurationState() : PluginState("configuration") {}

    void Begin() override {
        gameInit_ = std::make_shared<GameInitialization>();
        gameInit_->Step();
    }
    void Update(float) override {
        if (Context().gameInitialization) return Context().InitializeDll();
        if (Corvane::Clock::RealTime() < nextTry_) return;
        if (!gameInit_) gameInit_ = std::make_shared<GameInitialization>();
        if (gameInit_->Step()) return;
        if (gameInit_->IsFaulted()) {
            Corvane::DebugLogger::LogException(Corvane::Error("Failed to configure game: " + gameInit_->ErrorText()));
            gameInit_ = nullptr;
            nextTry_ = Corvane::Clock::RealTime() + 1;
            return;
        }
        Context().gameInitialization = std::move(gameInit_);
        Context().InitializeDll();
    }

private:
    Corvane::Owned<GameInitialization> gameInit_;
    double nextTry_ = 0;
};

// Starts the services, and goes on to the login without asking anything.
class IntroState : public PluginState {
public:
    IntroState() : PluginState("intro") {}

    void Begin() override {
        const auto& content = Context().gameInitialization->assetLoader;
        ContentInstancier::SetLoader(content);
        auto texts = std::make_unique<Corvane::XmlLocalizerFactory>(content, "texts/");
        Corvane::Localisation::Init(Corvane::SystemLanguage::English, std::move(texts))->Run();
        services_ = std::make_shared<ServiceInitialisation>();
        services_->Run([] { LoginManager::EnterLoginScreen(); });
    }
    void End() override {
        services_ = nullptr;
        std::vector<std::string> mirrors;
        for (const char* key : {"assetbundle_url", "assetbundle_url_alt"})
            if (const std::string url = RemoteConfigManager::GetValue<std::string>(key); !url.empty())
                mirrors.push_back(BundleInitialisation::GetDownloadUrl(url));
        const GameInitialization& game = *Context().gameInitialization;
        if (!mirrors.empty()) game.assetBundleDownloader->SetUrls(std::move(mirrors));
        game.backgroundDownloader->StartDownloads();
    }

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
    Corvane::Scenes::SetBuilder(Corvane::SceneFiles::Build);
    TrackedRequest::SetTraces(PerformanceManager::CreateTrace);
    SettingsManager::SetRemoteConfig({.initialized = RemoteConfigManager::Initialized,
                                      .getValue = RemoteConfigManager::GetValue<std::string>,
                                      .setDefaultValue = [](const std::string& key, const std::string& value) {
                                          RemoteConfigManager::SetDefaultValue(key, value);
                                      }});
    ConnectGameData(
        [](std::string_view table, std::string_view key) { return Corvane::Localisation::GetLocaleText(table, key); });
#ifdef MIREVALE_DEVELOPER
    using Corvane::DebugExtension;
    DllUtil::SetDebugShapes({.line = DebugExtension::DebugLine,
                             .circle = DebugExtension::DebugCircle,
                             .wireSphere = DebugExtension::DebugWireSphere,
                             .point = DebugExtension::DebugPoint});
#endif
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
    Corvane::SceneObject& application = Corvane::Scenes::Persistent().AddObject("PluginManager");
    application.Add<MatchAnalytics>();
    return &application.Add<PluginManager>(std::move(parts));
}

}  // namespace Korrund
