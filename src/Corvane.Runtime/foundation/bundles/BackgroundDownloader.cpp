/*
 * Fetches the bundles of a list that are not in the cache yet, a few at a time, from a coroutine
 * that looks at them once per frame. StartDownloads launches the routine, which first requests
 * every bundle and sets aside those already done, then moves the rest from waiting_ to current_ as
 * places become free. The routine steps the operations itself, so transfers advance only while it
 * runs. Both ways to the end go through Complete, which sets the state before it calls the
 * listener.
 */
#include "Corvane.Runtime/foundation/bundles/BackgroundDownloader.h"

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Corvane.Runtime/foundation/bundles/AssetBundleLoadManager.h"
#include "Corvane.Runtime/foundation/bundles/HttpDownloadOperation.h"
#include "base/DebugLogger.h"

namespace Corvane {

BackgroundDownloader::BackgroundDownloader(std::shared_ptr<AssetBundleLoadManager> loadManager,
                                           std::vector<std::string> bundles)
    : manager_(std::move(loadManager)), backgroundList_(std::move(bundles)) {}

BackgroundDownloader::~BackgroundDownloader() {
    routine_.Stop();
}

void BackgroundDownloader::StartDownloads() {
    // Only a running download is refused. An empty list completes at once, so onDownloaded can be
    // called before StartDownloads returns.
    if (state_ == Estate::started) {
        LOG_WARNING("Background downlaod is already running");
        return;
    }
    if (backgroundList_.empty()) {
        LOG("No bundle to donwload in BG");
        return Complete();
    }
    std::string names;
    for (const std::string& name : backgroundList_) names += (names.empty() ? "" : "\n") + name;
    LOG("Donwloading in Background:\n" + names);
    routine_ = CoroutineHolder::ExecuteOperation(Download());
}

std::shared_ptr<HttpDownloadOperation> BackgroundDownloader::Request(const std::string& bundle) const {
    // With the default priority of 0.1, a bundle waits to start while a transfer of priority 2
    // runs, but several of 0.1 can run side by side.
    return manager_->DownloadManager().DownloadBundle(bundle, manager_->GetBundleInfo(bundle).crc, priority);
}

void BackgroundDownloader::Complete() {
    state_ = Estate::completed;
    if (onDownloaded) onDownloaded();
}

float BackgroundDownloader::Progress() const {
    if (state_ == Estate::completed) return 1;
    // The total is 0 until missing bundles have been counted, and the test avoids dividing by it.
    // 50 of 200 bytes give 0.25.
    return totalBytes_ ? static_cast<float>(static_cast<double>(downloadedBytes_) / static_cast<double>(totalBytes_))
                       : 0;
}

Routine BackgroundDownloader::Download() {
    state_ = Estate::started;
    totalBytes_ = 0;
    for (const std::string& name : backgroundList_) {
        Owned<HttpDownloadOperation> download = Request(name);
        // A cached bundle is done from its construction. It adds nothing to the total, so progress
        // covers only what has to be transferred.
        if (download->Done()) continue;
        totalBytes_ += manager_->GetBundleInfo(name).size;
        waiting_.push_back(std::move(download));
    }
    if (waiting_.empty()) {
        LOG("All bundles are already donwloaded");
        Complete();
        co_return;
    }
    std::uint64_t finished = 0;
    while (true) {
        std::uint64_t running = 0;
        // Runs backwards because finished entries are erased inside the loop. Erasing index 1 of
        // three moves the last one to index 1, which was already visited, and the loop goes on
        // with 0.
        for (std::size_t i = current_.size(); i-- > 0;) {
            Owned<HttpDownloadOperation>& download = current_[i];
            if (download->Step()) {
                running += download->DownloadedBytes();
            } else if (download->IsFaulted()) {
                const std::string name = download->assetBundleName;
                // Lets go of the failed operation before the pause. The empty entry keeps its
                // place, so index i still fits when the routine resumes and puts a new request
                // there.
                download = nullptr;
                co_await Seconds(1);
                current_[i] = Request(name);
                retry_++;
                break;
            } else {
                finished += download->DownloadSize();
                current_.erase(current_.begin() + static_cast<std::ptrdiff_t>(i));
                if (!current_.empty() || !waiting_.empty()) continue;
                downloadedBytes_ = finished;
                Complete();
                co_return;
            }
        }
        downloadedBytes_ = finished + running;
        // The limit is read anew each frame. Raising it starts more downloads, while lowering it
        // lets the running ones finish. On the first pass current_ is empty, so this loop starts
        // the first downloads.
        while (static_cast<int>(current_.size()) < concurrentDownload && !waiting_.empty()) {
            current_.push_back(std::move(waiting_.front()));
            waiting_.erase(waiting_.begin());
        }
        co_await NextFrame();
    }
}

}  // namespace Corvane
