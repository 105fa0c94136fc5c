/*
 * Connects the parts of the game at the start and takes them down at the end. StartApplication
 * hands functions to the engine, the settings and the match, so that these can call modules they
 * don't know, then creates the managers and returns the PluginManager that runs the states.
 * EndApplication releases things in an order that matters. RememberPlayer stores the values of a
 * player who has been through the first start.
 */
#include "game/Application.h"

#include <cstdlib>

#include "Corvane.Recorder/RecorderManager.h"
#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/PcFeature.h"
#include "Corvane.Runtime/foundation/debugging/DebugExtension.h"
#include "Corvane.Runtime/foundation/sound/MusicManager.h"
#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Corvane.Runtime/ui/UIManager.h"
#include "Corvane.Social.Runtime/SocialPlatformManager.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/Engine.h"
#include "Engine/Platform.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "FirebaseWrapper.Runtime/PerformanceManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "FirebaseWrapper.Runtime/device/Notification.h"
#include "Tovrenn.Content/ContentPools.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "Tovrenn.Match/arena/units/PooledEntityViews.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Match/scene/Replay.h"
#include "Tovrenn.Runtime/account/AccountManager.h"
#include "Tovrenn.Runtime/account/device/InputSettings.h"
#include "Tovrenn.Runtime/app/PlayerSession.h"
#include "Tovrenn.Runtime/app/states/ConfigurationState.h"
#include "Tovrenn.Runtime/app/states/ErrorState.h"
#include "Tovrenn.Runtime/app/states/IntroState.h"
#include "Tovrenn.Runtime/app/states/LobbyState.h"
#include "Tovrenn.Runtime/app/states/LoginState.h"
#include "Tovrenn.Runtime/app/states/MatchState.h"
#include "Tovrenn.Runtime/app/states/ReplayState.h"
#include "Tovrenn.Runtime/app/states/TestState.h"
#include "Tovrenn.Runtime/app/states/TutorialState.h"
#include "Tovrenn.Runtime/core/GraphicSettings.h"
#include "Tovrenn.Runtime/core/LoggingSettings.h"
#include "Tovrenn.Runtime/core/LowMemoryManager.h"
#include "Tovrenn.Runtime/core/MatchAnalytics.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/lobby/managers/LobbyManager.h"
#include "Tovrenn.Runtime/tutorial/session/LocalSession.h"
#include "Tovrenn.Runtime/ui/LanguageManager.h"
#include "base/Build.h"
#include "game/GameData.h"

namespace Korrund {
namespace {

// What follows the question mark of an address tells a player nothing, and is longer than the banner.
void ShowShared(const SharedText& text) {
    // Without a question mark, find returns npos and substr keeps the whole message: "My
    // deck?id=5" shows as "My deck", and "My deck" stays as it is.
    Notification::Schedule({.title = Localisation::GetLocaleText("gui", "share_copied"),
                            .subtitle = text.message.substr(0, text.message.find('?')),
                            .icon = "sign/share",
                            .color = Theme::FindColor("on-paper")});
}

}  // namespace

Ref<PluginManager> StartApplication() {
    // The feature is off unless the native settings hold a "pc" value that is true.
    if (SettingsManager::GetNativeValue("pc", false)) Platform::Facts().features.insert(PcFeature);
    // The platform code calls this function after sharing, and so needs no knowledge of
    // notifications.
    Platform::Actions().showShared = ShowShared;
    Scenes::SetBuilder(SceneFiles::Build);
    TrackedRequest::SetTraces(PerformanceManager::CreateTrace);
    // The settings reach the remote configuration only through these three functions.
    SettingsManager::SetRemoteConfig({.initialized = RemoteConfigManager::Initialized,
                                      .getValue = RemoteConfigManager::GetValue<std::string>,
                                      .setDefaultValue = [](const std::string& key, const std::string& value) {
                                          // The lambda gives the hook a plain signature with two
                                          // strings.
                                          RemoteConfigManager::SetDefaultValue(key, value);
                                      }});
    // Passes a function instead of texts, so each text is looked up at the moment it is needed.
    ConnectGameData(
        [](std::string_view table, std::string_view key) { return Localisation::GetLocaleText(table, key); });
    // In other builds these hooks stay unset.
    if (IsDeveloperBuild()) {
        DllUtil::SetDebugShapes({.line = DebugExtension::DebugLine,
                                 .circle = DebugExtension::DebugCircle,
                                 .wireSphere = DebugExtension::DebugWireSphere,
                                 .point = DebugExtension::DebugPoint});
    }
    // Hands over an address, not a copy, so the views have to exist for as long as MatchGame draws
    // with them.
    MatchGame::SetViewsOnScreen(&PooledEntityViews());
    PluginManager::Parts parts;
    // Every state is created here, once, before the PluginManager exists. They are held by shared
    // pointers, so copying the list copies no state.
    parts.states = {std::make_shared<ConfigurationState>(), std::make_shared<IntroState>(),
                    std::make_shared<TutorialState>(),      std::make_shared<LoginState>(),
                    std::make_shared<LobbyState>(),         std::make_shared<MatchState>(),
                    std::make_shared<ErrorState>(),         std::make_shared<TestState>(),
                    std::make_shared<ReplayState>(),        std::make_shared<ReloadMatchState>()};
    // These are the functions themselves, not their results: no session is created until the
    // PluginManager calls one of them.
    parts.session = PlayerSession::Create;
    parts.localSession = LocalSession::Create;
    parts.identity = AuthManager::UserID;
    parts.signOut = AuthManager::SignOut;
    // Setup functions of the lobby and of the match, which are handed over here and not called
    // yet.
    parts.callbacks = {LobbyManager::SetupDll, MatchManager::SetupDll};

    // Managers that live for the whole run and need no content.
    SceneObject& managers = Scenes::Persistent().AddObject("Managers");
    managers.Add<GraphicSettings>();
    managers.Add<InputSettings>();
    managers.Add<UIManager>();
    managers.Add<SoundManager>();
    managers.Add<MusicManager>();
    managers.Add<LoggingSettings>();
    managers.Add<LowMemoryManager>();
    // Comes after the managers above, so they are all in place when the PluginManager is created.
    SceneObject& application = Scenes::Persistent().AddObject("PluginManager");
    application.Add<MatchAnalytics>();
    // `parts` is moved from here, so everything must have been put into it before. The scene
    // object keeps the component, and the caller gets a reference to it.
    return &application.Add<PluginManager>(std::move(parts));
}

// Run this once, at the very end. Quit comes first, then what must go while the engine's objects
// still exist, then the engine, and last the single instances that those objects may use.
void EndApplication() {
    Engine::Quit();
    SocialPlatformManager::Reset();  // before the views are destroyed, because a service may be showing one
    ContentPools::Reset();           // cancels loading templates, which the next match would wait for
    // Drops a replay before Engine::Reset takes away the scene that it would play in.
    Replay::Abandon();
    Engine::Reset();
    // Follows Engine::Reset, so that objects can still reach the match, the recorder, the account
    // and the language while they are being destroyed.
    MatchGame::FreeInstance();
    RecorderManager::Reset();
    AccountManager::Reset();
    LanguageManager::Reset();
}

// Has to run before the remote configuration is initialised, because the default value below is
// meant for the time before that, and before the client library reads its environment.
void RememberPlayer() {
    // The privacy policy, the terms and the tutorial all get the value 1, so none of them is left
    // open for this player.
    for (const auto& key : {DeviceKeys::PrivacyPolicy, DeviceKeys::TermsOfService, DeviceKeys::TutorialCompleted})
        key.Set(1);
    // The last argument replaces a value that is already set. The variable lasts only as long as
    // this process, unlike a value stored on the device, so it has to be set in each run.
    setenv("MIREVALE_VETERAN", "1", 1);  // lets the client library give the player a name
    GraphicSettings::KeepBoldFont();
    // Switches off the question about linking the account, which would come at each start.
    RemoteConfigManager::SetDefaultValueBeforeInit("immutable_connect_popup", "None");
}

}  // namespace Korrund
