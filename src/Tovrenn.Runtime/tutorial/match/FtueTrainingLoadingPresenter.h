#pragma once

#include "Corvane.Runtime/foundation/CompoundLoader.h"
#include "Corvane.Runtime/foundation/IAssetLoader.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"

namespace Korrund {

class TutorialManager;

// The loading screen before a training. It closes when the scene and the match's views are loaded. It owns them, so
// they end with this presenter.
class FtueTrainingLoadingPresenter : public Presenter<LoadingScreen> {
public:
    FtueTrainingLoadingPresenter(IViewManager& views, IAssetLoader& assetLoader, std::uint32_t trainingStep)
        : Presenter(views), assetLoader_(assetLoader), trainingStep_(trainingStep) {}

    TutorialManager* Manager() const;  // null until everything is loaded

private:
    void Setup() override;
    void OnViewOpened() override { StartRoutine(Load()); }
    void OnDisposing() override;
    Routine Load();

    IAssetLoader& assetLoader_;
    const std::uint32_t trainingStep_;
    std::shared_ptr<SceneOperation> scene_;
    Owned<CompoundLoader> loader_;
    bool hasLoaded_ = false;
};

}  // namespace Korrund
