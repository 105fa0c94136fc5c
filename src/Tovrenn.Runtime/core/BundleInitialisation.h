#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "Corvane.Runtime/foundation/IAssetLoader.h"

namespace Corvane {
class AssetBundle;
class AssetBundleLoadManager;
class HttpAssetBundleDownloader;
}  // namespace Corvane

namespace Korrund {

// Finds out which bundles came with the game and which must be downloaded, and creates the loader for all of them. The
// shared content stays open until this object is disposed.
class BundleInitialisation : public LoadingOperationOf<std::shared_ptr<IAssetLoader>> {
public:
    // Valid once the operation has succeeded.
    std::shared_ptr<AssetBundleLoadManager> bundleLoader;
    std::shared_ptr<HttpAssetBundleDownloader> bundleDownloader;
    std::vector<std::string> distantBundles;  // bundles to download, the most important first

    // The address of this build's bundles on a mirror. `baseUrl` ends in "/".
    static std::string GetDownloadUrl(const std::string& baseUrl);

    // Opens the shared content, which is needed to show why the initialisation has failed. Throws an Error when it
    // can't be read.
    static std::shared_ptr<AssetBundle> OpenShared();

protected:
    void Update() override;

private:
    void ReadLists();
    void CleanCache() const;
};

}  // namespace Korrund
