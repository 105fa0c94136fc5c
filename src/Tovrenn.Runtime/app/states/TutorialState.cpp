/*
 * Runs the tutorial on a local session whose saved step decides what comes next. LoadTutorialState
 * reads the step and loads a training or a lobby visit. Winning the training or completing the
 * visit calls Progress, which saves the following step, and LoadTutorialState then runs again
 * until the step is out of range and the login takes over. Two questions can hold a training, one
 * about skipping and one about restoring an account; HoldOrResumeTraining settles which is open
 * and whether the training runs.
 */
#include "Tovrenn.Runtime/app/states/TutorialState.h"

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Corvane.Runtime/foundation/Localisation.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Content/BundleMusicPlayer.h"
#include "Tovrenn.Runtime/account/AccountManager.h"
#include "Tovrenn.Runtime/account/RestoreFlow.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/lobby/LobbyLoadingPresenter.h"
#include "Tovrenn.Runtime/tutorial/lobby/TutorialLobbyPresenter.h"
#include "Tovrenn.Runtime/tutorial/match/FtueTrainingLoadingPresenter.h"
#include "Tovrenn.Runtime/tutorial/match/TutorialManager.h"
#include "Tovrenn.Runtime/tutorial/session/LocalSession.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

TutorialState::TutorialState() : PluginState("tutorial") {}
TutorialState::~TutorialState() = default;

void TutorialState::Begin() {
    constexpr EntityId defaultInitialTransaction = 2;
    PluginState::Begin();
    StaticDataManager::InitFromFile(defaultInitialTransaction);
    // The session has to exist before the first step is loaded, because Session() dereferences it.
    Context().CreateLocalSession();
    LoadTutorialState();
}

void TutorialState::End() {
    PluginState::End();
    cover_.Show(Views(), 0);
    matchStates_.End();
    identities_.End();
    question_.Dispose();
    restoreFlow_ = nullptr;
    // A later visit must not start with a training held by an old question.
    isAsking_ = isRestoring_ = false;
    loader_ = nullptr;
    music_ = nullptr;
    cover_.Release();
}

LocalSession& TutorialState::Session() const {
    // Needs a current session of the local kind; the cast throws std::bad_cast for any other.
    return dynamic_cast<LocalSession&>(*Context().CurrentSession());
}

// --- changing steps

void TutorialState::LoadTutorialState() {
    cover_.Show(Views(), 0);
    matchStates_.End();
    tutorialManager_ = nullptr;
    loader_ = nullptr;
    Session().ReloadPlayerDoc();
    const std::int32_t step = Session().Document().tutorial->step;
    // A finished tutorial has a step beyond the last training and so goes to the login.
    if (step < Training00 || step > Training02) return PluginManager::GoToLogin();
    // The division drops the remainder: steps 2 and 3 both give round 1.
    const auto round = static_cast<std::uint32_t>(step / 2);
    step == Lobby00 || step == Lobby01 ? LoadLobby(round) : LoadTraining(round);
}

void TutorialState::LoadTraining(std::uint32_t trainingStep) {
    if (trainingStep == 0)
        AnalyticsManager::LogEvent("tutorial_training_0_start");
    else
        cover_.LeadToBattle();
    const auto loader = std::make_shared<FtueTrainingLoadingPresenter>(
        Views(), *Context().gameInitialization->assetLoader, trainingStep);
    // The callback is kept by the loader itself, so it captures a plain pointer. A shared one
    // would make the loader own itself.
    Load(loader, "Match", [this, loaded = loader.get(), trainingStep] {
        if (TutorialManager* manager = loaded->Manager()) OnMatchLoaded(*manager, trainingStep);
    });
}

void TutorialState::LoadLobby(std::uint32_t lobbyFtueStep) {
    const auto getPresenters = [this, lobbyFtueStep]() -> LoadUIOperation::Presenters {
        // The session may have ended by the time the loader asks for its screens.
        if (!Context().CurrentSession()) return {};
        const auto lobby = std::make_shared<TutorialLobbyPresenter>(Screens(), lobbyFtueStep);
        lobby->onLobbyCompleted = [this] {
            // A lobby visit has no training to reward. The step must be saved before
            // LoadTutorialState reads it again.
            Progress(std::nullopt);
            LoadTutorialState();
        };
        return {lobby};
    };
    Load(std::make_shared<LobbyLoadingPresenter>(Views(), getPresenters), "Lobby");
}

void TutorialState::Load(std::shared_ptr<PresenterBase> loader, const char* music, std::function<void()> loaded) {
    loader_ = std::move(loader);
    loader_->Present(std::move(loaded));
    music_ = BundleMusicPlayer(Context().gameInitialization->musicManager).PlayMusicLoop(music, false);
}

void TutorialState::Progress(std::optional<std::uint32_t> wonTraining) {
    PlayerDoc& document = Session().Document();
    // A reference into the document, so that raising the step changes what Save writes.
    std::int32_t& step = document.tutorial->step;
    // A late call after the last step must not raise it further.
    if (step >= TutorialCompleted) return;
    // The first reward is overwritten at each step: a won training sets it, and the lobby visit
    // that follows replaces it with an empty one.
    document.rewards.front() = wonTraining ? TutorialManager::GetTrainingReward(*wonTraining) : RewardData();
    step++;
    Session().Save();
    if (step < TutorialCompleted) return;
    DeviceKeys::TutorialCompleted.Set(1);
    Preferences::Save();
}

// --- during a training

void TutorialState::OnMatchLoaded(TutorialManager& manager, std::uint32_t trainingStep) {
    tutorialManager_ = &manager;
    // The counter lives in the handler, so it starts at false for each loaded training. A defeat
    // doesn't use it up, since the victory is tested first.
    matchStates_ =
        manager.onStateChanged.Connect([this, trainingStep, hasCounted = false](EFakeMatchState state) mutable {
            // After an interruption, a training that is already won may start again: count the victory once.
            if (state == EFakeMatchState::Result && tutorialManager_->HasWon() && !std::exchange(hasCounted, true))
                Progress(trainingStep);
            // After a defeat the step is unchanged and the same training loads again; after a
            // victory the next step loads.
            if (state == EFakeMatchState::Reload) LoadTutorialState();
        });
    identities_ = AccountManager::onSocialIdentityResolved().Connect([this] { OnSocialIdentityResolved(); });
    // Only the first training offers to skip. The flag has to be set before either call below, as
    // both lead to HoldOrResumeTraining.
    isAsking_ = trainingStep == 0;
    const bool isOffered = AccountManager::SocialIdentityProfil() && !AccountManager::IsSocialIdentityRefused();
    isOffered ? OnSocialIdentityResolved() : HoldOrResumeTraining();
}

void TutorialState::AskToSkip() {
    const std::string text = Localisation::GetLocaleText("gui", "tutorial_skip");
    question_.Show(std::make_shared<QueryPresenter>(Views(), text, "PopupQueryTraining"),
                   [this](QueryPresenter& asked) {
                       // Cleared first, or HoldOrResumeTraining would ask the same question again.
                       isAsking_ = false;
                       HoldOrResumeTraining();
                       if (asked.Result) PluginManager::SkipTutorial(SkipPlaces::Popup);
                   });
}

// If the player accepts the account, the flow returns the game to its login.
void TutorialState::OnSocialIdentityResolved() {
    if (AccountManager::IsSocialIdentityRefused()) return;
    // Set before the call below, which then closes the question about skipping and holds the
    // training.
    isRestoring_ = true;
    HoldOrResumeTraining();
    // The flow is created once and used again if another identity is resolved.
    if (!restoreFlow_) restoreFlow_ = std::make_shared<RestoreFlow>(Views(), false);
    restoreFlow_->IsInitiateFromRestore = true;
    restoreFlow_->Service = AccountManager::SocialService();
    restoreFlow_->Execute({}, [this](const std::string& error) {
        // Only a cancellation by the player counts as a refusal. After any other error the account
        // can be offered again.
        if (error == "CANCELLED_BY_USER") AccountManager::RefuseSocialIdentity();
        isRestoring_ = false;
        HoldOrResumeTraining();
    });
}

// Both questions use the same window, so the one about skipping waits until the restore flow has ended.
void TutorialState::HoldOrResumeTraining() {
    // If both flags are set, the question is closed and the training is held. When the restore
    // flow ends, the next call asks about skipping afresh, and the training resumes once neither
    // flag is set.
    if (isRestoring_) question_.Dispose();
    if (isAsking_ && !isRestoring_) AskToSkip();
    if (tutorialManager_) tutorialManager_->SetEnabled(!isAsking_ && !isRestoring_);
}

}  // namespace Korrund
