#pragma once

#include "Corvane.Runtime/foundation/CompoundLoader.h"
#include "Corvane.Runtime/foundation/IAssetLoader.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Match/model/MatchInstanceData.h"
#include "Tovrenn.Runtime/core/LoadingOperations.h"
#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"

namespace Korrund {

// Ends when the match has ticked and no more of its countdown is left than the intro needs. It fails for a replay that
// doesn't get that far.
class WaitMatchStartOperation : public Corvane::LoadingOperation {
public:
    explicit WaitMatchStartOperation(float introDuration = 5) : introDelay_(introDuration) {}

protected:
    void Update() override;

private:
    const float introDelay_;  // seconds
    float waited_ = 0;
};

// The loading screen before a match: arena, content, screens, and the wait for its start. It stops presenting when all
// is there; what can't be loaded is fatal.
class MatchLoadingPresenter : public Corvane::Presenter<LoadingScreen> {
public:
    // `presenterCall` makes the match's screens, which are loaded and not presented.
    MatchLoadingPresenter(Corvane::IViewManager& viewManager, std::shared_ptr<Corvane::IAssetLoader> assetLoader,
                          MatchInstanceData match, std::function<LoadUIOperation::Presenters()> presenterCall);

protected:
    void Setup() override;
    void OnViewOpened() override;
    void OnDisposing() override;

private:
    std::shared_ptr<Corvane::LoadingOperation> LoadScene() const;
    void OnProgress();
    void OnLoaderDone();

    const std::shared_ptr<Corvane::IAssetLoader> assetLoader_;
    const MatchInstanceData match_;
    const std::function<LoadUIOperation::Presenters()> presenterCall_;
    Corvane::Owned<Corvane::CompoundLoader> loader_;
    float initProgression_ = 0;
};

}  // namespace Korrund
