#include "Tovrenn.Runtime/core/GameInitialization.h"

#include "Corvane.Runtime/foundation/bundles/BackgroundDownloader.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Tovrenn.Runtime/core/BundleInitialisation.h"

namespace Korrund {

GameInitialization::GameInitialization() : initBundle_(std::make_shared<BundleInitialisation>()) {
    AddDependantOperation(initBundle_);
}

GameInitialization::~GameInitialization() = default;

void GameInitialization::Update() {
    if (UpdateDependantOperations()) return;
    if (!IsFaulted() && !IsCancelled()) {
        assetBundleDownloader = initBundle_->bundleDownloader;
        backgroundDownloader =
            std::make_unique<Corvane::BackgroundDownloader>(initBundle_->bundleLoader, initBundle_->distantBundles);
        assetLoader = initBundle_->Result();
        viewManager = std::make_unique<Corvane::ViewManager>(*assetLoader);
        SetResult(assetLoader);
        SetProgress(1);
    }
    SetDone();
}

void GameInitialization::OnDisposing() {
    backgroundDownloader = nullptr;
    viewManager = nullptr;
    LoadingOperationOf::OnDisposing();
}

}  // namespace Korrund
