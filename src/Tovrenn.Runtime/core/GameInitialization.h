#pragma once

#include <memory>

#include "Corvane.Runtime/foundation/IAssetLoader.h"

namespace Corvane {
class BackgroundDownloader;
class HttpAssetBundleDownloader;
class MusicManager;
class SoundManager;
class UIManager;
class ViewManager;
}  // namespace Corvane

namespace Korrund {

class BundleInitialisation;

// Finds the objects of the first scene and creates the others that live for the whole run. The application object owns
// this operation.
class GameInitialization : public LoadingOperationOf<std::shared_ptr<IAssetLoader>> {
public:
    GameInitialization();
    ~GameInitialization() override;

    const Ref<UIManager> uiManager;
    const Ref<SoundManager> soundManager;
    const Ref<MusicManager> musicManager;

    // Valid once the operation has succeeded.
    std::shared_ptr<IAssetLoader> assetLoader;
    std::unique_ptr<ViewManager> viewManager;
    std::unique_ptr<BackgroundDownloader> backgroundDownloader;
    std::shared_ptr<HttpAssetBundleDownloader> assetBundleDownloader;

protected:
    void Update() override;
    void OnDisposing() override;

private:
    const std::shared_ptr<BundleInitialisation> initBundle_;
};

}  // namespace Korrund
