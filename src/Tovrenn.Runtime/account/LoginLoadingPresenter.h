#pragma once

#include "Corvane.Runtime/foundation/CompoundLoader.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"

namespace Korrund {

// The loading screen before the developers' login. It closes when scene and window are loaded.
class LoginLoadingPresenter : public Presenter<LoadingScreen> {
public:
    explicit LoginLoadingPresenter(IViewManager& viewManager) : Presenter(viewManager) {}

protected:
    void Setup() override;
    void OnViewOpened() override;
    void OnDisposing() override;

private:
    Owned<CompoundLoader> loader_;
};

}  // namespace Korrund
