#pragma once

#include "Corvane.Runtime/foundation/CompoundLoader.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"

namespace Korrund {

// The loading screen before the developers' login. It closes when scene and window are loaded.
class LoginLoadingPresenter : public Corvane::Presenter<LoadingScreen> {
public:
    explicit LoginLoadingPresenter(Corvane::IViewManager& viewManager) : Presenter(viewManager) {}

protected:
    void Setup() override;
    void OnViewOpened() override;
    void OnDisposing() override;

private:
    Corvane::Owned<Corvane::CompoundLoader> loader_;
};

}  // namespace Korrund
