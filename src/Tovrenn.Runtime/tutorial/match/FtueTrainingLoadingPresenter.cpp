/*
 * Loads a training's scene and the match's views behind a loading screen. Setup builds the loader,
 * and Load waits for it, then either stops the presenter or reports a fatal error. Manager() gives
 * access to the scene's manager only between success and disposal, which hasLoaded_ marks.
 */
#include "Tovrenn.Runtime/tutorial/match/FtueTrainingLoadingPresenter.h"

#include "Corvane.Runtime/ui/RequestViewOperation.h"
#include "Tovrenn.Runtime/core/LoadingOperations.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/tutorial/match/FakeMatchScreens.h"
#include "Tovrenn.Runtime/tutorial/match/TutorialManager.h"

namespace Korrund {
namespace {

template <class... View>
LoadUIOperation::Presenters RequestViews(IViewManager& views) {
    return {views.RequestView(ViewClass::Of<View>(), "")...};
}

}  // namespace

void FtueTrainingLoadingPresenter::Setup() {
    scene_ = assetLoader_.LoadSceneAsync(TutorialManager::ScenePath(trainingStep_),
                                         TutorialManager::SceneName(trainingStep_), true, 2);
    loader_ = std::make_shared<CompoundLoader>(CompoundLoader::Stages{
        {scene_},
        RequestViews<MatchWindow, MatchUnitsView, MatchChatWindow, MatchResultWindow, FtueMatchView, FtueDialogs>(
            Views())});
    view->SetText("");
    loader_->onProgress = [this, start = view->Progression()] {
        // Fills what remains of the bar: from a start of 0.2, half of the loading gives 0.2 + 0.5
        // * 0.8 = 0.6.
        if (view) view->SetProgression(start + loader_->Progress() * (1 - start));
    };
}

Routine FtueTrainingLoadingPresenter::Load() {
    co_await *loader_;
    // The presenter may have been disposed during the wait, which sets loader_ to null.
    if (!IsPresenting() || !loader_) co_return;
    hasLoaded_ = !loader_->IsFaulted();
    hasLoaded_ ? Stop() : PluginManager::FatalError(PluginManager::ContentLoadingFailed, loader_->ErrorText());
}

TutorialManager* FtueTrainingLoadingPresenter::Manager() const {
    return hasLoaded_ && scene_->Result() ? TutorialManager::In(*scene_->Result()) : nullptr;
}

void FtueTrainingLoadingPresenter::OnDisposing() {
    // Must come before hasLoaded_ is reset, because Manager() returns null afterwards.
    if (TutorialManager* manager = Manager()) manager->SetEnabled(false);  // closes the windows before their disposal
    hasLoaded_ = false;
    if (loader_) loader_->onProgress = nullptr;
    loader_ = nullptr;
    Presenter::OnDisposing();
}

}  // namespace Korrund
