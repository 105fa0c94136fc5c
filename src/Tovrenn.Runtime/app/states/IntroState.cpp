#include "Tovrenn.Runtime/app/states/IntroState.h"

#include "Corvane.Runtime/foundation/bundles/BackgroundDownloader.h"
#include "Corvane.Runtime/foundation/bundles/HttpAssetBundleDownloader.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/core/BundleInitialisation.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/PluginManager.h"

namespace Korrund {

void IntroState::Begin() {
    PluginState::Begin();
    const auto& content = Context().gameInitialization->assetLoader;
    ContentInstancier::SetLoader(content);
    if (!loadingScreen_) loadingScreen_ = Views().RequestView(ViewClass::Of<LoadingScreen>(), "");
    presenter_ = std::make_shared<IntroLoadingPresenter>(Views(), content);
    presenter_->Step();
    presenter_->Present();
}

void IntroState::End() {
    presenter_ = nullptr;
    std::vector<std::string> mirrors;
    for (const char* key : {"assetbundle_url", "assetbundle_url_alt"})
        if (const auto url = RemoteConfigManager::GetValue<std::string>(key); !url.empty())
            mirrors.push_back(BundleInitialisation::GetDownloadUrl(url));
    const GameInitialization& game = *Context().gameInitialization;
    if (!mirrors.empty()) game.assetBundleDownloader->SetUrls(std::move(mirrors));
    game.backgroundDownloader->StartDownloads();
    PluginState::End();
}

}  // namespace Korrund
