/*
 * Takes a match from its loading screen to its result. FirstUpdate makes sure that there is a
 * match, creates the MatchManager and starts the loader, which is given GetPresenters for the
 * screens and OnLoaded for the end of loading. OnLoaded follows the manager's signals, and
 * UpdateState presents or stops the screens as the match state changes. A result only raises a
 * flag that the next Update acts on. End drops the screens, the manager and the subscriptions, and
 * clears the replay flag last because its earlier steps still read it.
 */
#include "Tovrenn.Runtime/app/states/MatchState.h"

#include "Corvane.Recorder/RecorderManager.h"
#include "Corvane.Runtime/foundation/bundles/BackgroundDownloader.h"
#include "Corvane.Runtime/foundation/sound/MusicManager.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Engine.h"
#include "Engine/Input/Input.h"
#include "FirebaseWrapper.Runtime/PerformanceManager.h"
#include "Tovrenn.Content/BundleMusicPlayer.h"
#include "Tovrenn.Match/arena/field/GameCamera.h"
#include "Tovrenn.Match/arena/figures/TowerRenderer.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Match/scene/Replay.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/IBattlelogManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/match/MatchLoadingPresenter.h"
#include "Tovrenn.Runtime/match/chat/MatchChatPresenter.h"
#include "Tovrenn.Runtime/match/hud/MatchPresenter.h"
#include "Tovrenn.Runtime/match/intro/MatchIntro.h"
#include "Tovrenn.Runtime/match/overlay/MatchUnitsPresenter.h"
#include "Tovrenn.Runtime/match/replay/MatchReplayPresenter.h"
#include "Tovrenn.Runtime/match/results/ResultScreens.h"
#include "Tovrenn.Runtime/match/watch/SpectateScreens.h"
#include "Tovrenn.Runtime/progression/quests/QuestProgressPresenter.h"
#include "Tovrenn.Runtime/ui/popups/NetworkInfoPresenter.h"

namespace Korrund {
namespace {

constexpr std::string_view loadingTrace = "MATCH_LOADING";

// Whether the player takes part is known only now. The recording of a match that he only watches is dropped.
void NameRecording(ISession& session, const MatchGame& match) {
    const std::string path = session.battlelogManager()->GetReplayPathForMatchId(std::to_string(match.Data.matchId));
    // Each of the three conditions is needed to keep the recording: a human player, replays
    // switched on and a path to store it under.
    if (match.HumanPlayer() && RecorderManager::ReplayEnabled() && !path.empty())
        RecorderManager::SetCurrentRecordingPath(path);
    else
        RecorderManager::CancelRecording();
}

}  // namespace

MatchState::MatchState() : PluginState("match") {}
MatchState::~MatchState() = default;

void MatchState::Begin() {
    // A flag left over from an earlier match would open a result in the first Update.
    shouldPresentResult_ = false;
    PerformanceManager::StartTrace(loadingTrace);
    if (const auto& downloader = Context().gameInitialization->backgroundDownloader) downloader->concurrentDownload = 1;
    // The cover is held from here until End releases it.
    cover_.Hold(Views());
    cover_.LeadToBattle();
    PluginState::Begin();
}

void MatchState::FirstUpdate() {
    // Without a session nothing is created, so loader_ and matchManager_ can be null in the other
    // methods.
    if (!Context().CurrentSession()) return;
    const MatchGame* match = MatchGame::Instance();
    if (!match) {
        // A match that is over or a replay can lack its model, and the lobby is the way out.
        // During a live match a missing model is a fatal error.
        if (MatchManager::MatchState() == EMatchState::Result || MatchManager::IsReplaying())
            PluginManager::GoToLobbyClean();
        else
            PluginManager::FatalError(PluginManager::MatchMissing, "");
        return;
    }
    // A replay is no new match, so it must not name or cancel a recording.
    if (!MatchManager::IsReplaying()) NameRecording(*Context().CurrentSession(), *match);
    // Cleared first, so that a match without bots doesn't show the bot of the match before.
    botName_.clear();
    for (const MatchPlayer* player : match->GetPlayers())
        if (IsSet(player->data.aiId)) botName_ = player->data.GetName();
    // The object sits in the persistent scene and so isn't removed with a scene change. End has to
    // destroy it.
    matchManager_ = &Scenes::Persistent().AddObject("MatchManager");
    matchManager_->Add<MatchManager>();
    // This has to happen before the loader starts, because GetPresenters and OnLoaded both choose
    // by the match state.
    if (PluginManager::DllState() == "matchresult") MatchManager::SetMatchInResultState();

    loader_ = std::make_shared<MatchLoadingPresenter>(Views(), Context().gameInitialization->assetLoader, match->Data,
                                                      [this] { return GetPresenters(); });
    loader_->Present([this] { OnLoaded(); });
}

void MatchState::Update(float seconds) {
    PluginState::Update(seconds);
    // The flag is cleared before the result is presented, so one result opens one screen.
    if (std::exchange(shouldPresentResult_, false)) PresentResult();
    // A replay file that ends too early would leave the player in the loading screen for ever.
    if (MatchManager::IsReplaying() && !Replay::IsReplaying() && loader_ && loader_->IsPresenting())
        LeaveDamagedReplay();
}

void MatchState::PresentResult() {
    const std::optional<MatchResultData>& result = MatchManager::MatchResult();
    // Without a result or a session there is nothing to show. A result with an empty player list
    // goes to the player's own screen; the spectator's needs a list in which he did not play.
    if (!result || !Context().CurrentSession())
        PluginManager::GoToLobbyClean();
    else if (result->players.empty() || result->IsPlayedByPlayer())
        ShowMatchResult(matchResultPresenter_, Screens(), *result, {.botName = botName_});
    else
        ShowSpectateResult(matchResultPresenter_, Screens(), *result);
}

// Each presenter goes into the list for the loader and into a member through which UpdateState
// presents and stops it later. Those not needed stay null, so their users test for that. A live
// match entered during combat gets five: network info, quest progress, chat, playing screen and
// units. A replay that starts in the lobby state has the replay bar and the intro as well, which
// makes seven.
LoadUIOperation::Presenters MatchState::GetPresenters() {
    if (!Context().CurrentSession()) return {};
    const auto networkInfo = std::make_shared<NetworkInfoPresenter>(Views());
    networkInfoPresenter_ = networkInfo;
    const auto chat = std::make_shared<MatchChatPresenter>(Screens());
    chatPresenter_ = chat;
    const auto questProgress = std::make_shared<QuestProgressPresenter>(Screens());
    questProgressPresenter_ = questProgress;
    LoadUIOperation::Presenters presenters{networkInfo, questProgress, chat};
    if (MatchManager::IsReplaying()) {
        const auto bar = MakeMatchReplayPresenter(Screens());
        replayPresenter_ = bar;
        presenters.push_back(bar);
    }
    // A match that is already decided needs neither the playing screen nor the units.
    if (MatchManager::MatchState() != EMatchState::Result) {
        if (const MatchGame* match = MatchGame::Instance()) {
            const auto playing = match->HumanPlayer() ? std::make_shared<MatchPresenter>(Screens())
                                                      : MakeMatchSpectate(Screens(), match->Data);
            matchPresenter_ = playing;
            presenters.push_back(playing);
        }
        const auto units = std::make_shared<MatchUnitsPresenter>(Screens());
        unitsPresenter_ = units;
        presenters.push_back(units);
    }
    // The intro belongs to the time before the fight. Someone who joins during combat gets none.
    if (const MatchGame* match = MatchGame::Instance(); match && (MatchManager::MatchState() == EMatchState::Lobby ||
                                                                  MatchManager::MatchState() == EMatchState::Counter)) {
        const auto intro = MakeMatchIntro(Screens(), *match, MatchManager::MatchTimer);
        introPresenter_ = intro;
        presenters.push_back(intro);
    }
    return presenters;
}

void MatchState::OnLoaded() {
    if (Engine::QuitRequested()) return;  // when the game quits, the loading screen closes, too
    // Loading may finish after the state has been left. Nothing may be presented then.
    if (!loader_ || !IsActive()) return;
    Context().gameInitialization->musicManager->StopMusic(true);
    if (MatchGame* match = MatchGame::Instance(); match && matchManager_) {
        subscriptions_ +=
            MatchManager::onMatchModeChanged().Connect([this](EMatchCombatState mode) { PlayMusicForMode(mode); });
        match->ShowScene();
        // Towers that fell before this client had loaded the match are shown as fallen at once.
        if (MatchManager::MatchState() == EMatchState::Combat) TowerStump::ShowFallen(*match);
        if (GameCamera* camera = GameCamera::Instance(); camera && !match->HumanPlayer())
            camera->ConfigureCamera(GameCameraSettings::Spectate());
        if (questProgressPresenter_) questProgressPresenter_->Present();
        subscriptions_ += MatchManager::onStateChanged().Connect([this](EMatchState state) { UpdateState(state); });
        if (replayPresenter_) replayPresenter_->Present();
        // The signal reports only later changes, so the present state is applied by hand.
        // Otherwise a match that is already in combat would show no screens. The music below needs
        // the same.
        UpdateState(MatchManager::MatchState());
        if (MatchManager::MatchState() != EMatchState::Result) PlayMusicForMode(MatchManager::MatchMode());
        Input::SetMultiTouch(true);
    }
    // End stops this trace too, for a match that is left before loading has finished.
    PerformanceManager::StopTrace(loadingTrace);
}

void MatchState::UpdateState(EMatchState state) {
    // The countdown may end early, as after a pause. The intro must not cover the fight then.
    if (introPresenter_ && state != EMatchState::Counter) introPresenter_->Stop();
    // Other states, such as the lobby state, present nothing.
    if (state == EMatchState::Counter) {
        if (introPresenter_) introPresenter_->Present();
    } else if (state == EMatchState::Combat) {
        if (MatchGame* match = MatchGame::Instance()) match->ShowHeroes();
        if (networkInfoPresenter_) networkInfoPresenter_->Present();
        if (unitsPresenter_) unitsPresenter_->Present();
        if (matchPresenter_) matchPresenter_->Present();
        if (chatPresenter_) chatPresenter_->Present();
    } else if (state == EMatchState::Result) {
        if (matchPresenter_) matchPresenter_->Stop();
        if (unitsPresenter_) unitsPresenter_->Stop();
        if (replayPresenter_) replayPresenter_->Stop();
        if (networkInfoPresenter_) networkInfoPresenter_->Stop();
        // Quest progress is told to make room instead of being stopped like the screens above.
        if (questProgressPresenter_) questProgressPresenter_->GiveWayToResult();
        // The result waits for the next Update, so that it isn't opened from within the state
        // signal or OnLoaded.
        shouldPresentResult_ = true;
    }
}

void MatchState::PlayMusicForMode(EMatchCombatState combatMode) {
    const auto play = [this](std::string_view music) {
        // Storing the new operation replaces the one for the previous mode. A mode that isn't
        // listed below leaves the music as it is.
        musicLoadingOperation_ =
            BundleMusicPlayer(Context().gameInitialization->musicManager).PlayMusicOnce(music, false);
    };
    if (combatMode == EMatchCombatState::Normal) play("Match");
    if (combatMode == EMatchCombatState::Boost) play("MatchBoost");
    if (combatMode == EMatchCombatState::Overtime) play("MatchSuddenDeath");
}

void MatchState::End() {
    PluginState::End();
    Replay::StopReplay();
    // The replay flag is still set here even though the replay has been stopped. It is cleared at
    // the very end.
    if (MatchManager::IsReplaying()) MatchManager::CleanUpMatchAfterReplay();
    // Null if FirstUpdate returned early.
    if (matchManager_) matchManager_->Destroy();
    matchManager_ = nullptr;
    PerformanceManager::StopTrace(loadingTrace);
    if (MatchGame* match = MatchGame::Instance()) match->HideScene();
    Input::SetMultiTouch(false);

    matchPresenter_ = nullptr;
    introPresenter_ = nullptr;
    replayPresenter_ = nullptr;
    chatPresenter_ = nullptr;
    questProgressPresenter_ = nullptr;
    matchResultPresenter_.Dispose();
    unitsPresenter_ = nullptr;
    networkInfoPresenter_ = nullptr;
    // A signal that arrives before this line finds null presenters, which UpdateState skips.
    subscriptions_.End();
    loader_ = nullptr;
    musicLoadingOperation_ = nullptr;

    // The cover is shown again before it is released, so that the change to the next state happens
    // behind it.
    cover_.Show(Views(), 0);
    cover_.Release();
    Pictures::DropPrepared();
    MatchManager::SetIsReplaying(false);
}

// With this state in between, MatchState runs its End for the old match and its Begin for the
// next.
void ReloadMatchState::UpdateCleared() {
    PluginManager::EnterMatchState();
}

}  // namespace Korrund
