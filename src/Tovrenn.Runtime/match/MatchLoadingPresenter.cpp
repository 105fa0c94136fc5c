/*
 * Runs the loading screen before a match. Setup builds a loader with four stages, for the arena,
 * the match data, the screens and the wait for the start, and OnViewOpened runs it. While it runs,
 * OnProgress updates the bar and the text; at the end OnLoaderDone closes the screen, leaves a
 * damaged replay or reports a fatal error.
 */
#include "Tovrenn.Runtime/match/MatchLoadingPresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Engine.h"
#include "Tovrenn.Content/ContentFolders.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/match/LoadMatchDataOperation.h"
#include "Tovrenn.Runtime/match/replay/MatchReplayPresenter.h"
#include "Tovrenn.StaticData/Maps.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// Zero-based index of the WaitMatchStartOperation stage in Setup. It must be changed together with
// the list of stages, or the waiting text appears at the wrong time.
constexpr std::size_t waitingStage = 3;

}  // namespace

void WaitMatchStartOperation::Update() {
    constexpr float longestInReplays = 5;  // seconds; replays begin with the countdown, so this is long enough
    const EMatchState state = MatchManager::MatchState();
    // A match that has reached its result counts as ticked, so joining one that late doesn't wait
    // forever.
    const bool hasTicked = MatchManager::HasTicked() || state == EMatchState::Result;
    // With an intro of 5 seconds, a countdown at 8 still holds the screen, and at 5 or less it
    // lets the match begin.
    const bool isCounting = state == EMatchState::Counter && MatchManager::MatchTimer() > introDelay_;
    if (state >= EMatchState::Counter && hasTicked && !isCounting) {
        SetProgress(1);
        SetDone();
    } else if (MatchManager::IsReplaying() && (waited_ += Clock::DeltaTime()) > longestInReplays) {
        // The time is added up only in replays; a live match may keep the screen waiting without
        // limit.
        throw Error("the replay hasn't started in time");
    }
}

MatchLoadingPresenter::MatchLoadingPresenter(IViewManager& viewManager, std::shared_ptr<IAssetLoader> assetLoader,
                                             MatchInstanceData match,
                                             std::function<LoadUIOperation::Presenters()> presenterCall)
    : Presenter(viewManager),
      assetLoader_(std::move(assetLoader)),
      match_(std::move(match)),
      presenterCall_(std::move(presenterCall)) {}

void MatchLoadingPresenter::Setup() {
    // Event matches have a longer intro, so their wait ends with up to 8.5 seconds left on the
    // countdown, not 5.
    loader_ = std::make_shared<CompoundLoader>(
        CompoundLoader::Stages{{LoadScene()},
                               {std::make_shared<LoadMatchDataOperation>()},
                               {std::make_shared<LoadUIOperation>(presenterCall_, false, 0)},
                               {std::make_shared<WaitMatchStartOperation>(match_.type == "Event" ? 8.5f : 5)}});
    view->SetText("");
    loader_->onProgress = [this] { OnProgress(); };
    // The view may already show some progress; OnProgress continues from there so that the bar
    // doesn't jump back.
    initProgression_ = view->Progression();
}

// If the game's data doesn't contain the map, this fails like a missing scene.
std::shared_ptr<LoadingOperation> MatchLoadingPresenter::LoadScene() const {
    const auto* map = StaticDataManager::GetEntityComponent<GMatchMap>(match_.mapId);
    const std::string name = map ? map->sceneAssetId : std::to_string(match_.mapId);
    return assetLoader_->LoadSceneAsync(std::string(ContentFolders::arenas) + name, name, false, 2);
}

void MatchLoadingPresenter::OnViewOpened() {
    // The loader can finish after the presenter has gone. The weak pointer detects that, `kept`
    // holds the presenter alive during the call, and loader_ is null once it has been disposed.
    loader_->Run([this, self = weak_from_this()] {
        if (const auto kept = self.lock(); kept && loader_) OnLoaderDone();
    });
}

void MatchLoadingPresenter::OnLoaderDone() {
    // Replays are checked first, because the same fault is fatal in a live match. A cancelled
    // loader does nothing.
    if (loader_->IsFaulted() && MatchManager::IsReplaying())  // the replay file may refer to missing content
        LeaveDamagedReplay();
    else if (loader_->IsFaulted())
        PluginManager::FatalError(PluginManager::ContentLoadingFailed, loader_->ErrorText());
    else if (!loader_->IsCancelled() && IsPresenting())
        Stop();
}

void MatchLoadingPresenter::OnProgress() {
    if (!view) return;
    // Maps the loader's range onto the rest of the bar: starting at 0.2, a loader at 0.5 gives 0.2
    // + 0.5 * 0.8 = 0.6.
    view->SetProgression(initProgression_ + loader_->Progress() * (1 - initProgression_));
    if (loader_->CurrentState() == waitingStage)
        view->SetText(Localisation::GetLocaleText("gui", "WAITING_MATCH"));
    else if (const std::uint64_t total = loader_->TotalToDownload())
        view->SetText(std::to_string(loader_->TotalDownloaded() / 1000) + "/" + std::to_string(total / 1000) + " kb");
    else
        view->SetText("");
}

void MatchLoadingPresenter::OnDisposing() {
    Presenter::OnDisposing();
    // The callback holds a plain `this`, so it is removed in case something else still keeps the
    // loader alive.
    if (loader_) loader_->onProgress = nullptr;
    loader_ = nullptr;
}

}  // namespace Korrund
