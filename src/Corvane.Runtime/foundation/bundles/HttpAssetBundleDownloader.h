#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/Namespaces.h"

namespace Corvane {

class HttpDownloadOperation;

// Downloads bundles from the first mirror that has them into a cache folder, which is kept for later starts. Files in
// the cache are complete and verified. Made with make_shared.
class HttpAssetBundleDownloader : public std::enable_shared_from_this<HttpAssetBundleDownloader> {
public:
    explicit HttpAssetBundleDownloader(std::vector<std::string> urls) : urls_(std::move(urls)) {}

    const std::filesystem::path cachePath = "AssetBundles";  // in the data folder

    const std::vector<std::string>& Urls() const { return urls_; }  // of the mirrors, the best first
    void SetUrls(std::vector<std::string> urls) { urls_ = std::move(urls); }
    const std::string& GetUrl(std::size_t index) const { return urls_[index % urls_.size()]; }
    std::filesystem::path GetCachePathForBundle(const std::string& bundleName, const std::string& crc) const;

    // Returns the shared operation of the bundle, whose result is the file. Every caller disposes it once. An empty
    // `crc` is not checked.
    std::shared_ptr<HttpDownloadOperation> DownloadBundle(const std::string& bundleName, const std::string& crc,
                                                          float priority);
    // Forgets the operation, so that the next caller gets a new one.
    void Unregister(const HttpDownloadOperation& operation);

    // The highest priority among running downloads; the lowest possible number when there are none.
    float HighestPriority();

private:
    friend class HttpDownloadOperation;

    std::vector<std::string> urls_;
    std::map<std::string, std::weak_ptr<HttpDownloadOperation>> operations_;  // by bundle
    std::vector<const HttpDownloadOperation*> running_;
};

}  // namespace Corvane
