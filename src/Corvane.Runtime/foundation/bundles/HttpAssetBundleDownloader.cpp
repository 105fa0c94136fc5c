/*
 * Gives callers that want the same bundle one common download, and tells downloads which priority
 * is the highest in progress. The map holds weak pointers, so the callers alone keep an operation
 * alive. Operations add themselves to running_ when a transfer starts and leave it at the latest
 * in their destructor.
 */
#include "Corvane.Runtime/foundation/bundles/HttpAssetBundleDownloader.h"

#include <limits>

#include "Corvane.Runtime/foundation/bundles/HttpDownloadOperation.h"

namespace Corvane {

std::filesystem::path HttpAssetBundleDownloader::GetCachePathForBundle(const std::string& bundleName,
                                                                       const std::string& crc) const {
    // Bundle "cards" with digest "ab12" is stored as "cards.ab12", so a changed bundle gets a new
    // file and never matches the old one.
    return cachePath / (crc.empty() ? bundleName : bundleName + "." + crc);
}

std::shared_ptr<HttpDownloadOperation> HttpAssetBundleDownloader::DownloadBundle(const std::string& bundleName,
                                                                                 const std::string& crc,
                                                                                 float priority) {
    std::weak_ptr<HttpDownloadOperation>& known = operations_[bundleName];
    // A failed operation is not handed out again; the caller gets a new one in its place.
    if (auto running = known.lock(); running && !running->IsFaulted()) {
        running->SetPriority(priority);
        // Balances the Dispose that this additional caller owes.
        running->IncreaseUsage();
        return running;
    }
    const auto operation = std::make_shared<HttpDownloadOperation>(shared_from_this(), bundleName, crc, priority);
    known = operation;
    return operation;
}

void HttpAssetBundleDownloader::Unregister(const HttpDownloadOperation& operation) {
    const auto found = operations_.find(operation.assetBundleName);
    // The identity check keeps a newer operation that has taken over the same name.
    if (found != operations_.end() && found->second.lock().get() == &operation) operations_.erase(found);
}

float HttpAssetBundleDownloader::HighestPriority() {
    // Nobody steps a download that its user has disposed, so it must not hold up others.
    std::erase_if(running_, [](const HttpDownloadOperation* operation) { return !operation->IsDownloading(); });
    // With no transfer running, every priority reaches this value, so the next download may start.
    float highest = std::numeric_limits<float>::lowest();
    for (const HttpDownloadOperation* operation : running_) highest = std::max(highest, operation->Priority());
    return highest;
}

}  // namespace Corvane
