#include "Tovrenn.Runtime/core/GameInitialization.h"

#include "Corvane.Runtime/foundation/bundles/BackgroundDownloader.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Tovrenn.Runtime/core/BundleInitialisation.h"
#include "base/DebugLogger.h"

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
        alert_ = assetLoader->LoadSceneAsync("ui/windows/floatingalert", "FloatingAlert", true, 1);
        alert_->Then([](const Corvane::Ref<Corvane::Scene>&) {},
                     [](const Corvane::Error& error) {
                         if (!dynamic_cast<const Corvane::Cancelled*>(&error))
                             Corvane::DebugLogger::LogException(error);
                     });
        alert_->Run();
        SetResult(assetLoader);
        SetProgress(1);
    }
    SetDone();
}

void GameInitialization::OnDisposing() {
    backgroundDownloader = nullptr;
    viewManager = nullptr;
    alert_ = nullptr;
    LoadingOperationOf::OnDisposing();
}

}  // namespace Korrund
