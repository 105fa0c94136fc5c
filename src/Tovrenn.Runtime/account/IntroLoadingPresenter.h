#pragma once

#include "Corvane.Runtime/foundation/CompoundLoader.h"
#include "Corvane.Runtime/foundation/IAssetLoader.h"
#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Runtime/ui/Presenter.h"
#include "Tovrenn.Runtime/core/ServiceInitialisation.h"
#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"

namespace Korrund {

// The loading screen from the start to the tutorial or the login. Texts and mobile services load behind it, which fills
// the first half of the bar. The player must accept the terms to continue.
class IntroLoadingPresenter : public Presenter<LoadingScreen> {
public:
    IntroLoadingPresenter(IViewManager& viewManager, std::shared_ptr<IAssetLoader> assetLoader);

protected:
    void Setup() override;
    void OnViewOpened() override;
    void OnDisposing() override;

private:
    void ShowProgress(float progress);  // 0 to 1
    void OnLoaded();
    void CheckConsent();
    void AskForConsent();
    void ConsentAccepted();
    void ShowFailure();

    // Begins before the screen is built, because the language decides whether the screen is mirrored.
    const std::shared_ptr<LoadingOperation> texts_;
    const std::shared_ptr<ServiceInitialisation> services_ = std::make_shared<ServiceInitialisation>();
    Owned<CompoundLoader> loader_;
    PopupSlot consent_{*this}, failure_{*this}, notice_{*this};
};

}  // namespace Korrund
