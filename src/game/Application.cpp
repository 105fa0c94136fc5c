#include "game/Application.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/ResourcesLoader.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/core/PlayerSession.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "base/Files.h"
#include "game/GameData.h"

namespace Korrund {
namespace {

// Starts the native library at once: there is no content to initialise yet.
class ConfigurationState : public PluginState {
public:
    ConfigurationState() : PluginState("configuration") {}
    void Update(float) override { Context().InitializeDll(); }
};

// Goes on to the login without asking anything.
class IntroState : public PluginState {
public:
    IntroState() : PluginState("intro") {}
    void Begin() override {
        ContentInstancier::SetLoader(std::make_shared<Corvane::ResourcesLoader>(Corvane::ProgramFolder() / "content"));
        LoginManager::EnterLoginScreen();
    }
};

// Signs in by name, which the library of developer builds takes.
class LoginState : public PluginState {
public:
    LoginState() : PluginState("login") {}
    void Begin() override { LoginManager::UserIdLogin("Mira", "{}"); }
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
    parts.callbacks = {MatchManager::SetupDll};
    return &Corvane::Scenes::Persistent().AddObject("PluginManager").Add<PluginManager>(std::move(parts));
}

}  // namespace Korrund
