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

// Finds what the first scene carries and makes the rest of what lives for the whole run. The application object keeps
// it.
class GameInitialization : public Corvane::LoadingOperationOf<std::shared_ptr<Corvane::IAssetLoader>> {
public:
    GameInitialization();
    ~GameInitialization() override;

    const Corvane::Ref<Corvane::UIManager> uiManager;
    const Corvane::Ref<Corvane::SoundManager> soundManager;
    const Corvane::Ref<Corvane::MusicManager> musicManager;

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
};

}  // namespace Korrund
