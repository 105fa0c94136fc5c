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

// Finds out which content came with the game and what has to be downloaded, and makes the loader for all of it. What
// every screen needs is open from then on, until this is disposed.
class BundleInitialisation : public Corvane::LoadingOperationOf<std::shared_ptr<Corvane::IAssetLoader>> {
public:
    // Valid when it is done.
    std::shared_ptr<Corvane::AssetBundleLoadManager> bundleLoader;
    std::shared_ptr<Corvane::HttpAssetBundleDownloader> bundleDownloader;
    std::vector<std::string> distantBundles;  // to be downloaded, the most important first

    // Where a mirror has the bundles of this build. `baseUrl` ends in "/".
    static std::string GetDownloadUrl(const std::string& baseUrl);

    // What every screen needs, for telling the player why this has failed. Throws an Error when that can't be read.
    static std::shared_ptr<Corvane::AssetBundle> OpenShared();

protected:
    void Update() override;

private:
    void ReadLists();
    void CleanCache() const;
};

}  // namespace Korrund
