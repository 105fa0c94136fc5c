#pragma once

#include <optional>

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Corvane.Runtime/foundation/bundles/HttpAssetBundleDownloader.h"
#include "Engine/Task.h"

namespace Corvane {

class WebRequest;

// Downloads one bundle, trying one mirror after the other. It pauses while a download of higher priority runs. It is
// done from the start when the file is in the cache.
class HttpDownloadOperation : public LoadingOperationOf<std::filesystem::path> {
public:
    HttpDownloadOperation(std::shared_ptr<HttpAssetBundleDownloader> downloader, const std::string& bundleName,
                          std::string crc, float priority);
    ~HttpDownloadOperation() override;

    static constexpr std::size_t RetryPerUrl = 2;

    const std::string assetBundleName;

    void IncreaseUsage() { usage_++; }
    void Dispose() override;

    bool HasPriority() const { return Priority() >= downloader_->HighestPriority(); }
    bool IsDownloading() const;                                // true while its file is being transferred
    std::uint64_t DownloadSize() const { return totalSize_; }  // bytes; 0 until the server has announced it
    std::uint64_t DownloadedBytes() const;
    std::string GetDownloadURL() const;
    std::string ToString() const override;

protected:
    void Update() override;
    void OnDisposing() override;

private:
    void Start();
    void Retry(const std::string& error);

    const std::shared_ptr<HttpAssetBundleDownloader> downloader_;
    const std::string crc_;
    const std::filesystem::path cachePath_;
    std::filesystem::path downloadPath_;  // a new path for each attempt
    std::unique_ptr<WebRequest> request_;
    std::optional<Task<bool>> check_;  // set while CheckCRC runs on a worker
    std::uint64_t totalSize_ = 0;
    std::size_t retryCount_ = 0;
    double waitUntil_ = 0;  // real time
    int usage_ = 1;
};

}  // namespace Corvane
