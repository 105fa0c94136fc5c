#pragma once

#include "Corvane.Runtime/foundation/CompoundLoader.h"
#include "Corvane.Runtime/foundation/IAssetLoader.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Match/model/MatchInstanceData.h"
#include "Tovrenn.Runtime/core/LoadingOperations.h"
#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"

namespace Korrund {

// Done when the match has ticked and the rest of its countdown is just long enough for the intro. Fails when a replay
// doesn't start in time.
class WaitMatchStartOperation : public LoadingOperation {
public:
    explicit WaitMatchStartOperation(float introDuration = 5) : introDelay_(introDuration) {}

protected:
    void Update() override;

private:
    const float introDelay_;  // duration of the intro in seconds
    float waited_ = 0;
};

// The loading screen before a match: it loads the arena, the content and the screens, and waits for the start. It stops
// presenting when everything is ready. An error is fatal.
class MatchLoadingPresenter : public Presenter<LoadingScreen> {
public:
    // `presenterCall` creates the match's screens, which are loaded here but not presented.
    MatchLoadingPresenter(IViewManager& viewManager, std::shared_ptr<IAssetLoader> assetLoader, MatchInstanceData match,
                          std::function<LoadUIOperation::Presenters()> presenterCall);

protected:
    void Setup() override;
    void OnViewOpened() override;
    void OnDisposing() override;

private:
    std::shared_ptr<LoadingOperation> LoadScene() const;
    void OnProgress();
    void OnLoaderDone();

    const std::shared_ptr<IAssetLoader> assetLoader_;
    const MatchInstanceData match_;
    const std::function<LoadUIOperation::Presenters()> presenterCall_;
    Owned<CompoundLoader> loader_;
    float initProgression_ = 0;
};

}  // namespace Korrund
