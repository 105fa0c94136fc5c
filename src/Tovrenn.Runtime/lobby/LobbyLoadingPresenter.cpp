#include "Tovrenn.Runtime/lobby/LobbyLoadingPresenter.h"

#include "Corvane.Recorder/RecorderManager.h"
#include "Engine/Engine.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/lobby/LobbyWindow.h"
#include "base/DebugLogger.h"
#include "base/Format.h"

namespace Korrund {
namespace {

// The recording of the next match can only start when the last match's file is complete.
class WaitRecordingFinishesOperation : public LoadingOperation {
    void Update() override {
        if (!startTime_) startTime_ = Clock::Time();
        if (RecorderManager::IsRecording()) {
            if (Clock::Time() - *startTime_ <= 30) return;
            DebugLogger::LogException(Error("Replay is still recording after 30 seconds"));
        }
        SetProgress(1);
        SetDone();
    }

    std::optional<double> startTime_;
};

}  // namespace

void LobbyLoadingPresenter::Setup() {
    constexpr int framesToSettle = 4;
    CompoundLoader::Stages stages{{std::make_shared<LoadSceneOperation>("lobby", LoadMode::Replace)},
                                  {std::make_shared<LoadUIOperation>(presenterCall_, true, framesToSettle),
                                   std::make_shared<WaitRecordingFinishesOperation>()}};
    loader_ = std::make_shared<CompoundLoader>(std::move(stages));
    view->SetText("");
    initProgression_ = view->Progression();
    loader_->onProgress = [this] { OnProgress(); };
}

void LobbyLoadingPresenter::OnViewOpened() {
    untilClosed += Views().ListenViewChanges([this](const Ref<IView>& active) {
        const bool isLobby = dynamic_cast<const LobbyWindow*>(active.Get());
        if (isLobby && !std::exchange(hasCovered_, true))
            StartRoutine(CoverLobby(active->SortingOrder()));
        else if (active != view.Get())
            LieBelow();  // a popup takes a picture of what is behind it
    });
    StartRoutine(Load());
}

// The lobby opens above this screen, but its pages and pictures take a few frames. Meanwhile this screen lies above the
// lobby and is the active view, so the lobby doesn't begin with its notices.
Routine LobbyLoadingPresenter::CoverLobby(int sortingOrder) {
    constexpr int aboveItsBars = 50, framesToArrive = 2;
    view->SetSortingOrder(sortingOrder + aboveItsBars);
    Views().UnblockStacked(*this);  // pages are only laid out in a window that takes input
    Views().AddToStack(view, *this);
    for (int frame = 0; frame < framesToArrive; frame++) co_await NextFrame();
    if (IsPresenting()) LieBelow();
}

void LobbyLoadingPresenter::LieBelow() {
    view->SetSortingOrder(0);
    Views().AddToStack(view, *this);
}

Routine LobbyLoadingPresenter::Load() {
    co_await *loader_;
    if (!IsPresenting() || !loader_) co_return;
    if (loader_->IsFaulted()) {
        PluginManager::FatalError(PluginManager::ContentLoadingFailed, loader_->ErrorText());
        co_return;
    }
    co_await NextFrame();
    Stop();
}

void LobbyLoadingPresenter::OnProgress() {
    if (!loader_ || !view) return;
    view->SetProgression(initProgression_ + loader_->Progress() * (1 - initProgression_));
    const std::uint64_t total = loader_->TotalToDownload();
    view->SetText(total ? Format("{0}/{1} kb", loader_->TotalDownloaded() / 1000, total / 1000) : "");
}

void LobbyLoadingPresenter::OnDisposing() {
    if (loader_) loader_->onProgress = nullptr;
    loader_ = nullptr;
    Presenter::OnDisposing();
}

}  // namespace Korrund
