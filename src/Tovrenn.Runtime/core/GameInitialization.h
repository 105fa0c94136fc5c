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
class GameInitialization : public Corvane::LoadingOperationOf<std::shared_ptr<Corvane::IAssetLoader>> {
public:
    GameInitialization();
    ~GameInitialization() override;

    const Corvane::Ref<Corvane::UIManager> uiManager;
    const Corvane::Ref<Corvane::SoundManager> soundManager;
    const Corvane::Ref<Corvane::MusicManager> musicManager;

    // Valid once the operation has succeeded.
    std::shared_ptr<Corvane::IAssetLoader> assetLoader;
    std::unique_ptr<Corvane::ViewManager> viewManager;
    std::unique_ptr<Corvane::BackgroundDownloader> backgroundDownloader;
    std::shared_ptr<Corvane::HttpAssetBundleDownloader> assetBundleDownloader;

protected:
    void Update() override;
    void OnDisposing() override;

private:
    const std::shared_ptr<BundleInitialisation> initBundle_;
};

}  // namespace Korrund
