#pragma once

#include "Corvane.Runtime/foundation/CompoundLoader.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Runtime/core/LoadingOperations.h"
#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"

namespace Korrund {

// The loading screen before a lobby. It loads and presents what it is given, and closes when that can be seen; the
// presenters end with it.
class LobbyLoadingPresenter : public Corvane::Presenter<LoadingScreen> {
public:
    using PresenterCall = std::function<LoadUIOperation::Presenters()>;

    LobbyLoadingPresenter(Corvane::IViewManager& viewManager, PresenterCall presenterCall)
        : Presenter(viewManager), presenterCall_(std::move(presenterCall)) {}

protected:
    void Setup() override;
    void OnViewOpened() override { StartRoutine(Load()); }
    void OnDisposing() override;

private:
    Corvane::Routine Load();
    void OnProgress();

    const PresenterCall presenterCall_;
    Corvane::Owned<Corvane::CompoundLoader> loader_;
    float initProgression_ = 0;  // where the bar stood when this took it over
};

}  // namespace Korrund
