#include "Tovrenn.Runtime/ui/SetBackgroundDownload.h"

#include "Corvane.Runtime/foundation/bundles/BackgroundDownloader.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "base/Format.h"

namespace Korrund {
namespace {

using Estate = BackgroundDownloader::Estate;

ELEMENT(SetBackgroundDownload);

}  // namespace

const BackgroundDownloader* FindDownloader() {
    const PluginManager* application = PluginManager::Instance();
    return application && application->gameInitialization ? application->gameInitialization->backgroundDownloader.get()
                                                          : nullptr;
}

void SetBackgroundDownload::Started() {
    text->SetText("");
    const BackgroundDownloader* downloader = FindDownloader();
    if (!downloader || downloader->State() == Estate::completed) Object().SetActive(false);
}

void SetBackgroundDownload::Update() {
    const BackgroundDownloader* downloader = FindDownloader();
    if (!downloader) return;
    if (downloader->State() == Estate::completed) Object().SetActive(false);
    if (downloader->State() == Estate::faulted) text->SetText("Faulted");
    if (downloader->State() != Estate::started) return;
    if (refresh_ >= 1) {
        const std::uint64_t done = downloader->DownloadedBytes() / 1000, total = downloader->TotalBytes() / 1000;
        filler->SetValue(total ? static_cast<float>(done) / static_cast<float>(total) : 0);
        text->SetText(Format("{0}/{1}mb", static_cast<double>(done) / 1000, static_cast<double>(total) / 1000));
        refresh_ = 0;
    }
    refresh_ += Clock::DeltaTime();
}

}  // namespace Korrund
