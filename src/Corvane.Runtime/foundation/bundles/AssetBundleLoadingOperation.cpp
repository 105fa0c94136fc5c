/*
 * Loads bundles in steps that repeated calls of Update drive forward. The constructor requests the
 * dependencies, and Update returns early as long as UpdateDependantOperations reports true; after
 * that the bundle is opened and the operation marked as done. A download is added as one more
 * dependency, so the same wait covers it. Failed and cancelled operations skip the opening but
 * still become done. The manager shares an operation among users, and a usage count decides when
 * it is really disposed.
 */
#include "Corvane.Runtime/foundation/bundles/AssetBundleLoadingOperation.h"

#include "Corvane.Runtime/foundation/bundles/HttpDownloadOperation.h"
#include "Engine/Loom.h"
#include "base/DebugLogger.h"
#include "base/Error.h"

namespace Corvane {

AssetBundleLoadingOperation::AssetBundleLoadingOperation(std::shared_ptr<AssetBundleLoadManager> manager,
                                                         const std::string& name, float priority)
    : assetBundleName(name), manager_(std::move(manager)) {
    // Uses the member, because the parameter of the same purpose has been moved from.
    for (const std::string& dependency : manager_->GetBundleInfo(name).deps)
        AddDependantOperation(manager_->LoadFinalBundle(dependency, priority));
    SetPriority(priority);
}

void AssetBundleLoadingOperation::Dispose() {
    // With two users, the first call only lowers the count from 2 to 1, and the second reaches 0
    // and disposes.
    if (--usage_ <= 0) LoadingOperationOf::Dispose();
}

void AssetBundleLoadingOperation::OnDisposing() {
    // Comes first, so that nobody can join an operation that is about to close its bundle.
    manager_->Unregister(*this);
    if (Result() && !clearAsset_) Result()->Keep();
    LoadingOperationOf::OnDisposing();
}

// Only sets a flag that OnDisposing reads, so it must be called before the last user disposes. It
// descends through the dependencies; the cast passes over those that aren't bundles, such as
// downloads.
void AssetBundleLoadingOperation::PreserveAssets() {
    clearAsset_ = false;
    for (const auto& dependant : GetDependantOperations())
        if (auto* bundle = dynamic_cast<AssetBundleLoadingOperation*>(dependant.get())) bundle->PreserveAssets();
}

std::string AssetBundleLoadingOperation::ToString() const {
    return "AssetBundleLoadingOperation BundleName:" + assetBundleName + "\n" + LoadingOperationOf::ToString();
}

void AssetBundleFileLoadingOperation::Update() {
    if (UpdateDependantOperations()) return;
    if (!IsFaulted() && !IsCancelled())
        SetResult(AssetBundle::LoadFromFile(manager_->LocalUri() / (assetBundleName + ".bundle")));
    SetProgress(1);
    SetDone();
}

AssetBundleHttpLoadingOperation::AssetBundleHttpLoadingOperation(std::shared_ptr<AssetBundleLoadManager> manager,
                                                                 const std::string& name, float priority)
    : AssetBundleLoadingOperation(std::move(manager), name, priority) {
    Download();
}

// Runs in the constructor and again after a file that couldn't be opened. The new download becomes
// a further dependency, so the next Update waits for it.
void AssetBundleHttpLoadingOperation::Download() {
    const auto& info = manager_->GetBundleInfo(assetBundleName);
    download_ = manager_->DownloadManager().DownloadBundle(assetBundleName, info.crc, Priority());
    AddDependantOperation(download_);
    // A download that is done at once needs no transfer, and its size stays out of the total.
    if (!download_->Done()) totalSize_ = info.size;
}

std::uint64_t AssetBundleHttpLoadingOperation::TotalDownloaded() const {
    return download_->DownloadedBytes();
}

bool AssetBundleHttpLoadingOperation::DownloadDone() const {
    return download_->Done();
}

std::string AssetBundleHttpLoadingOperation::ToString() const {
    return std::string("AssetBundleHttpLoadingOperation DownloadDone:") + (DownloadDone() ? "True" : "False") +
           " TotalSize:" + std::to_string(totalSize_) + "\n" + AssetBundleLoadingOperation::ToString();
}

bool AssetBundleHttpLoadingOperation::OpenOrDownloadAgain(
    const std::function<void(const std::filesystem::path&)>& open) {
    const std::filesystem::path file = download_->Result();
    try {
        open(file);
        Result()->isReplaceable = true;
        return true;
    } catch (const Error& error) {
        // This overload of remove reports through the error code instead of throwing, so a failed
        // deletion can't hide the original error.
        std::error_code ignored;
        std::filesystem::remove(file, ignored);
        manager_->DownloadManager().Unregister(*download_);  // otherwise the next caller would get the deleted file
        // exchange returns the old value while setting the flag: the first failure sees false and
        // downloads again, the second sees true and throws the error on.
        if (std::exchange(downloadedAgain_, true)) throw;
        LOG_WARNING(error.what());
        Download();
        return false;
    }
}

void AssetBundleHttpLoadingOperation::Update() {
    if (UpdateDependantOperations()) return;
    const auto open = [this](const std::filesystem::path& file) { SetResult(AssetBundle::LoadFromFile(file)); };
    // False means that a new download has begun, so the operation stays unfinished and a later
    // Update tries again.
    if (!IsFaulted() && !IsCancelled() && !OpenOrDownloadAgain(open)) return;
    SetProgress(1);
    SetDone();
}

void AssetBundleODRLoadingOperation::Update() {
    if (UpdateDependantOperations()) return;
    if (!IsFaulted() && !IsCancelled()) {
        // Started once and then polled by later calls. The worker gets its own copy of the path
        // and doesn't touch the operation.
        if (!request_) request_ = Loom::Run([file = download_->Result()] { return AssetBundle::LoadFromFile(file); });
        if (!request_->IsCompleted()) return;
        // After a failure the old request has to go, or the next attempt would take its result
        // instead of opening the new file.
        if (!OpenOrDownloadAgain([this](const auto&) { SetResult(request_->Result()); })) return request_.reset();
    }
    SetProgress(1);
    SetDone();
}

}  // namespace Corvane
