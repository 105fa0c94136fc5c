/*
 * Brings up the loading screen and repeats the attempt until it succeeds. A failed presenter is
 * dropped together with its view request, and Update makes new ones a second later. From the first
 * failure on, a small set of texts is loaded separately to tell the player about the trouble. On
 * leaving, the configured download addresses are set and the background downloads begin.
 */
#include "Tovrenn.Runtime/app/states/IntroState.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/LocalizerFactories.h"
#include "Corvane.Runtime/foundation/bundles/BackgroundDownloader.h"
#include "Corvane.Runtime/foundation/bundles/HttpAssetBundleDownloader.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Engine/Engine.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/core/BundleInitialisation.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"

namespace Korrund {
namespace {

constexpr double betweenTries = 1, betweenAlerts = 3;  // seconds

}  // namespace

void IntroState::Begin() {
    PluginState::Begin();
    const auto& content = Context().gameInitialization->assetLoader;
    ContentInstancier::SetLoader(content);
    ShowLoading();
}

void IntroState::ShowLoading() {
    // A request that is still held is used again; only GiveUpLoading clears it.
    if (!loadingScreen_) loadingScreen_ = Views().RequestView(ViewClass::Of<LoadingScreen>(), "");
    presenter_ = std::make_shared<IntroLoadingPresenter>(Views(), Context().gameInitialization->assetLoader);
    presenter_->Step();
    presenter_->Present();
}

// The loading screen itself may have to be downloaded. When that fails, it is tried again until the servers answer, and
// the player is told meanwhile.
void IntroState::Update(float seconds) {
    PluginState::Update(seconds);
    const double now = Clock::RealTime();
    // Giving up sets the next attempt a second ahead, so the line below doesn't start again in the
    // same frame.
    if (presenter_ && presenter_->IsFaulted()) GiveUpLoading();
    if (!presenter_ && now >= nextTry_) ShowLoading();
    // Nothing is shown before the trouble text has arrived or once the screen is done. In between,
    // an alert at second 10 is followed by the next at 13 at the earliest.
    if (trouble_.empty() || now < nextAlert_ || (presenter_ && presenter_->Done())) return;
    FloatingAlert::ShowAlert(trouble_);
    nextAlert_ = now + betweenAlerts;
}

void IntroState::GiveUpLoading() {
    presenter_ = nullptr;
    loadingScreen_ = nullptr;  // or the failed request would be used again
    nextTry_ = Clock::RealTime() + betweenTries;
    // The texts are requested only once, at the first failure; later failures use the same ones.
    if (startTexts_) return;
    // The usual texts may have to be downloaded, too.
    const auto& content = Context().gameInitialization->assetLoader;
    startTexts_ = XmlLocalizerFactory(content, "start/").Create(Localisation::CurrentLanguage());
    // A plain pointer is enough for the callback, since `startTexts_` holds the operation. Without
    // a result `trouble_` stays empty and no alert appears.
    startTexts_->Run([this, texts = startTexts_.Get()] {
        if (texts->Result()) trouble_ = texts->Result()->GetLocaleText("gui", "start_keeps_trying", "text");
    });
}

void IntroState::End() {
    presenter_ = nullptr;
    std::vector<std::string> mirrors;
    // The main address goes into the list before the alternative one, and an empty setting is left
    // out.
    for (const char* key : {"assetbundle_url", "assetbundle_url_alt"})
        if (const auto url = RemoteConfigManager::GetValue<std::string>(key); !url.empty())
            mirrors.push_back(BundleInitialisation::GetDownloadUrl(url));
    const GameInitialization& game = *Context().gameInitialization;
    // With no address configured the downloader keeps those it has.
    if (!mirrors.empty()) game.assetBundleDownloader->SetUrls(std::move(mirrors));
    // Started after the addresses are set, so that the downloads can use them.
    game.backgroundDownloader->StartDownloads();
    PluginState::End();
}

}  // namespace Korrund
