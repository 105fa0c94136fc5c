#include "Corvane.Runtime/foundation/bundles/BundlePictures.h"

#include "Corvane.Runtime/foundation/bundles/AssetBundleLoadingOperation.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Loom.h"
#include "base/Error.h"

namespace Corvane {
namespace {

constexpr const char* folder = "pictures/";
constexpr float neededNow = 2;
constexpr float firstPause = 2;  // seconds until a failed page is tried again; each further pause is twice as long

using Ready = std::function<void(Pictures::Read)>;

// Stand-ins are shown as soon as a download has failed, and replaced when it succeeds later.
void LoadPage(const std::shared_ptr<AssetBundleLoadManager>& manager, const std::string& name, const Ready& ready,
              float pause = firstPause) {
    const auto loading = manager->LoadBundle(name.substr(0, name.rfind('.')), neededNow);
    loading->Then([=](const auto& page) { ready([page, name] { return page->Read(name); }); },
                  [=](const Error& error) {
                      if (pause == firstPause) ready([error]() -> std::string { throw error; });
                      if (dynamic_cast<const Cancelled*>(&error)) return;
                      Loom::QueueOnMainThread([=] { LoadPage(manager, name, ready, 2 * pause); }, pause);
                  });
    loading->Run([loading] { loading->Dispose(); });  // a file that is already on this device loads within this call
}

}  // namespace

void OpenBundlePictures(std::shared_ptr<AssetBundleLoadManager> manager) {
    const std::string index = std::string(folder) + "index.json";
    const auto bundle = AssetBundle::Holding(index);
    if (!bundle) throw Error("no open bundle has " + index);
    Pictures::Open(bundle->Read(index),
                   [manager](const std::string& file, const auto& ready) { LoadPage(manager, folder + file, ready); });
}

}  // namespace Corvane
