#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "Engine/Bundles/BundleLists.h"

namespace Corvane {

class AssetBundleLoadingOperation;
class HttpAssetBundleDownloader;

// Knows every bundle of content, and loads each once for all its users. Made with make_shared.
//
// Callers name a bundle without its variant; its final name is the one in the manifest.
class AssetBundleLoadManager : public std::enable_shared_from_this<AssetBundleLoadManager> {
public:
    struct BundleInfo {
        std::string crc;          // as in the metadata
        bool isIncluded = false;  // it came with the game
        std::uint64_t size = 0;   // bytes
        std::vector<std::string> deps;
    };

    // `localUri` is the folder with the included bundles, `localBundles` their names.
    AssetBundleLoadManager(std::shared_ptr<HttpAssetBundleDownloader> downloadManager,
                           std::optional<AssetBundleManifest> manifest, std::filesystem::path localUri,
                           std::string variant, const std::vector<std::string>& localBundles,
                           const std::vector<BundleMeta>& metas);

    bool HasBundle(const std::string& nativeName);  // without a manifest, only loading the bundle can tell
    std::string GetFinalBundleName(const std::string& nativeName);
    const BundleInfo& GetBundleInfo(const std::string& finalName);
    std::string GetBundleHash(const std::string& finalName) const;  // 32 zeros when there is no such bundle

    // Returns the shared operation of the bundle. Every caller disposes it once.
    std::shared_ptr<AssetBundleLoadingOperation> LoadBundle(const std::string& nativeName, float priority);
    std::shared_ptr<AssetBundleLoadingOperation> LoadFinalBundle(const std::string& finalName, float priority);

    const std::filesystem::path& LocalUri() const { return localUri_; }
    HttpAssetBundleDownloader& DownloadManager() const { return *downloadManager_; }

private:
    friend class AssetBundleLoadingOperation;
    void Unregister(const AssetBundleLoadingOperation& operation);
    std::string FindFinalName(const std::string& nativeName) const;

    const std::shared_ptr<HttpAssetBundleDownloader> downloadManager_;
    const std::optional<AssetBundleManifest> manifest_;
    const std::filesystem::path localUri_;
    const std::string variant_;
    const std::set<std::string> localBundles_;
    std::map<std::string, BundleMeta> metas_;
    std::map<std::string, std::weak_ptr<AssetBundleLoadingOperation>> operations_;  // by final name
    std::map<std::string, BundleInfo> infos_;                                       // results of earlier look-ups
    std::map<std::string, std::string> finalNames_;
};

}  // namespace Corvane
