#include "Corvane.Runtime/foundation/bundles/BundlePictures.h"

#include "Corvane.Runtime/foundation/bundles/AssetBundleLoadingOperation.h"
#include "Engine/Drawing/Pictures.h"
#include "base/Error.h"

namespace Corvane {
namespace {

constexpr const char* folder = "pictures/";
constexpr float neededNow = 2;

}  // namespace

void OpenBundlePictures(std::shared_ptr<AssetBundleLoadManager> manager) {
    const std::string index = std::string(folder) + "index.json";
    const auto bundle = AssetBundle::Holding(index);
    if (!bundle) throw Error("no open bundle has " + index);
    Pictures::Open(bundle->Read(index), [manager](const std::string& file, const auto& ready) {
        const std::string name = folder + file;
        const auto loading = manager->LoadBundle(name.substr(0, name.rfind('.')), neededNow);
        loading->Then([=](const auto& page) { ready([page, name] { return page->Read(name); }); },
                      [=](const Error& error) { ready([error]() -> std::string { throw error; }); });
        loading->Run(
            [loading] { loading->Dispose(); });  // a file that is already on this device loads within this call
    });
}

}  // namespace Corvane
