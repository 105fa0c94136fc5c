#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Routine.h"
#include "base/Owned.h"

namespace Corvane {

class AssetBundleLoadManager;
class HttpDownloadOperation;

// Downloads all missing bundles one after the other while the game is played. Requests of screens go first.
class BackgroundDownloader {
public:
    enum class Estate { none, started, completed, faulted };

    // The bundles by their final names.
    BackgroundDownloader(std::shared_ptr<AssetBundleLoadManager> loadManager, std::vector<std::string> bundles);
    ~BackgroundDownloader();

    void StartDownloads();

    Estate State() const { return state_; }
    int Retry() const { return retry_; }  // number of failed downloads that were started again
    float Progress() const;               // 0 to 1
    std::uint64_t DownloadedBytes() const { return downloadedBytes_; }
    std::uint64_t TotalBytes() const { return totalBytes_; }

    int concurrentDownload = 3;
    float priority = 0.1f;
    std::function<void()> onDownloaded;  // called once, when all bundles are on this device

private:
    Routine Download();
    void Complete();
    std::shared_ptr<HttpDownloadOperation> Request(const std::string& bundle) const;

    const std::shared_ptr<AssetBundleLoadManager> manager_;
    const std::vector<std::string> backgroundList_;
    std::vector<Owned<HttpDownloadOperation>> waiting_;  // in order, the next download first
    std::vector<Owned<HttpDownloadOperation>> current_;
    Estate state_ = Estate::none;
    int retry_ = 0;
    std::uint64_t totalBytes_ = 0, downloadedBytes_ = 0;
    RoutineHandle routine_;
};

}  // namespace Corvane
