#pragma once

#include <memory>

#include "Corvane.Runtime/foundation/IAssetLoader.h"
#include "base/Owned.h"

namespace Corvane {
class BackgroundDownloader;
class HttpAssetBundleDownloader;
class ViewManager;
}  // namespace Corvane

namespace Korrund {

class BundleInitialisation;

// Makes what lives for the whole run. The application object keeps it.
class GameInitialization : public Corvane::LoadingOperationOf<std::shared_ptr<Corvane::IAssetLoader>> {
public:
    GameInitialization();
    ~GameInitialization() override;

    // Valid when it is done.
    std::shared_ptr<Corvane::IAssetLoader> assetLoader;
    std::unique_ptr<Corvane::ViewManager> viewManager;
    std::unique_ptr<Corvane::BackgroundDownloader> backgroundDownloader;
    std::shared_ptr<Corvane::HttpAssetBundleDownloader> assetBundleDownloader;

protected:
    void Update() override;
    void OnDisposing() override;

private:
    const std::shared_ptr<BundleInitialisation> initBundle_;
    Corvane::Owned<Corvane::SceneOperation> alert_;  // the scene of FloatingAlert
};

}  // namespace Korrund
