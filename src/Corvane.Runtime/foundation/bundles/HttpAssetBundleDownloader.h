#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Corvane {

class HttpDownloadOperation;

// Fetches bundles from the first mirror that has them into a folder, where they stay for the next starts: what lies
// there is whole, and is as the metadata says. Made with make_shared.
class HttpAssetBundleDownloader : public std::enable_shared_from_this<HttpAssetBundleDownloader> {
public:
    explicit HttpAssetBundleDownloader(std::vector<std::string> urls) : urls_(std::move(urls)) {}

    const std::filesystem::path cachePath = "AssetBundles";  // in the data folder

    const std::vector<std::string>& Urls() const { return urls_; }  // of the mirrors, the best first
    void SetUrls(std::vector<std::string> urls) { urls_ = std::move(urls); }
    const std::string& GetUrl(std::size_t index) const { return urls_[index % urls_.size()]; }
    std::filesystem::path GetCachePathForBundle(const std::string& bundleName, const std::string& crc) const;

    // A shared operation with one use more: who asks disposes it once. Its result is the file. An empty `crc` is not
    // checked.
    std::shared_ptr<HttpDownloadOperation> DownloadBundle(const std::string& bundleName, const std::string& crc,
                                                          float priority);
    // The next one who asks for this bundle gets a new operation.
    void Unregister(const HttpDownloadOperation& operation);

    // Of what is being downloaded now; the lowest number when nothing is.
    float HighestPriority();

private:
    friend class HttpDownloadOperation;

    std::vector<std::string> urls_;
    std::map<std::string, std::weak_ptr<HttpDownloadOperation>> operations_;  // by bundle
    std::vector<const HttpDownloadOperation*> running_;
};

}  // namespace Corvane
