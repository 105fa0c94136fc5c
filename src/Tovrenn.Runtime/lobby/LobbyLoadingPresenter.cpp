#include "Tovrenn.Runtime/lobby/LobbyLoadingPresenter.h"

#include "Corvane.Recorder/RecorderManager.h"
#include "Engine/Engine.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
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
