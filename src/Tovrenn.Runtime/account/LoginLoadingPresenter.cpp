/*
 * Loads the login scene and the developers' login window behind a progress bar. When the loader
 * has finished, the presenter stops itself, or reports a fatal error if something failed to load.
 */
#include "Tovrenn.Runtime/account/LoginLoadingPresenter.h"

#include "Corvane.Runtime/ui/RequestViewOperation.h"
#include "Tovrenn.Runtime/account/LoginDevPresenter.h"
#include "Tovrenn.Runtime/core/LoadingOperations.h"
#include "Tovrenn.Runtime/core/PluginManager.h"

namespace Korrund {

void LoginLoadingPresenter::Setup() {
    // The scene has a stage of its own, ahead of the window's.
    CompoundLoader::Stages stages{{std::make_shared<LoadSceneOperation>("login", LoadMode::Replace)},
                                  {Views().RequestView(ViewClass::Of<LoginWindow>(), "")}};
    loader_ = std::make_shared<CompoundLoader>(std::move(stages));
    loader_->onProgress = [this] { view->SetProgression(loader_->Progress()); };
    view->SetProgression(0);
}

void LoginLoadingPresenter::OnViewOpened() {
    loader_->Run([weak = weak_from_this(), this] {
        // The weak pointer is tested first, because the loader may finish after this presenter has
        // been destroyed.
        if (weak.expired() || !IsPresenting()) return;
        if (loader_->IsFaulted())
            return PluginManager::FatalError(PluginManager::ContentLoadingFailed, loader_->ErrorText());
        view->SetProgression(1);
        Stop();
    });
}

void LoginLoadingPresenter::OnDisposing() {
    loader_ = nullptr;
    Presenter::OnDisposing();
}

}  // namespace Korrund
