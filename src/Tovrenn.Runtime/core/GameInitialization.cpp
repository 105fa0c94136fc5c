/*
 * Runs the start of the game as one operation that depends on the bundle initialisation. The
 * constructor looks up the scene's managers and queues the bundles; Update waits for them, then
 * builds the downloader and the view manager on the resulting loader and connects the sound
 * mixers.
 */
#include "Tovrenn.Runtime/core/GameInitialization.h"

#include "Corvane.Runtime/foundation/bundles/BackgroundDownloader.h"
#include "Corvane.Runtime/foundation/sound/MusicManager.h"
#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Corvane.Runtime/ui/UIManager.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Tovrenn.Runtime/core/BundleInitialisation.h"

namespace Korrund {

GameInitialization::GameInitialization()
    : uiManager(Scenes::FindComponent<UIManager>()),
      soundManager(Scenes::FindComponent<SoundManager>()),
      musicManager(Scenes::FindComponent<MusicManager>()),
      initBundle_(std::make_shared<BundleInitialisation>()) {
    // Update uses these managers without checking them, so a missing one must fail the operation
    // here. Only the first one missing is reported.
    if (!soundManager)
        Fail("No Sound Manager");
    else if (!musicManager)
        Fail("No Music Manager");
    else if (!uiManager)
        Fail("No UI Manager");
    AddDependantOperation(initBundle_);
}

// Defined here because the header only declares the types that its unique_ptrs delete.
GameInitialization::~GameInitialization() = default;

void GameInitialization::Update() {
    if (UpdateDependantOperations()) return;
    if (!IsFaulted() && !IsCancelled()) {
        assetBundleDownloader = initBundle_->bundleDownloader;
        backgroundDownloader =
            std::make_unique<BackgroundDownloader>(initBundle_->bundleLoader, initBundle_->distantBundles);
        assetLoader = initBundle_->Result();
        viewManager = std::make_unique<ViewManager>(*assetLoader, uiManager->uiCamera.Get());
        // The mixers are looked up only now, after the bundles have loaded.
        soundManager->sfxMaster = SoundMixer::Find("effects");
        musicManager->musicMixer = SoundMixer::Find("music");
        SetResult(assetLoader);
        SetProgress(1);
    }
    SetDone();
}

void GameInitialization::OnDisposing() {
    // Both objects were built on the loader, so they go before the base class disposes of the
    // operation.
    backgroundDownloader = nullptr;
    viewManager = nullptr;
    LoadingOperationOf::OnDisposing();
}

}  // namespace Korrund
