#pragma once

#include "Corvane.Runtime/foundation/CompoundLoader.h"
#include "Corvane.Runtime/foundation/IAssetLoader.h"
#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Runtime/core/ServiceInitialisation.h"
#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"

namespace Korrund {

// The loading screen from the start to the login: texts and mobile services start behind it. It fills the first half of
// the bar.
class IntroLoadingPresenter : public Corvane::Presenter<LoadingScreen> {
public:
    IntroLoadingPresenter(Corvane::IViewManager& viewManager, std::shared_ptr<Corvane::IAssetLoader> assetLoader);

protected:
    void Setup() override;
    void OnViewOpened() override;
    void OnDisposing() override;

private:
    void OnLoaded();
    void ShowFailure();

    const std::shared_ptr<Corvane::IAssetLoader> assetLoader_;
    const std::shared_ptr<ServiceInitialisation> services_ = std::make_shared<ServiceInitialisation>();
    Corvane::Owned<Corvane::CompoundLoader> loader_;
    Corvane::PopupSlot failure_{*this};
};

}  // namespace Korrund
