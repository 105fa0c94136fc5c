#pragma once

#include "Corvane.Runtime/foundation/CompoundLoader.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Runtime/core/LoadingOperations.h"
#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"

namespace Korrund {

// The loading screen before a lobby. It loads and opens the given presenters, and closes when they are visible. It owns
// these presenters.
class LobbyLoadingPresenter : public Presenter<LoadingScreen> {
public:
    using PresenterCall = std::function<LoadUIOperation::Presenters()>;

    LobbyLoadingPresenter(IViewManager& viewManager, PresenterCall presenterCall)
        : Presenter(viewManager), presenterCall_(std::move(presenterCall)) {}

protected:
    void Setup() override;
    void OnViewOpened() override;
    void OnDisposing() override;

private:
    Routine CoverLobby(int sortingOrder);
    void LieBelow();
    Routine Load();
    void OnProgress();

    const PresenterCall presenterCall_;
    Owned<CompoundLoader> loader_;
    bool hasCovered_ = false;
    float initProgression_ = 0;  // the bar's progress at the start of this presenter
};

}  // namespace Korrund
