#pragma once

#include <optional>

#include "Corvane.Runtime/foundation/CompoundLoader.h"
#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Corvane.Runtime/foundation/bundles/AssetBundleLoadManager.h"
#include "Engine/Bundles/AssetBundle.h"
#include "Engine/Task.h"

namespace Corvane {

class HttpDownloadOperation;

// Opens a bundle after its dependencies. Shared: the bundle stays open until all users have disposed the operation.
class AssetBundleLoadingOperation : public LoadingOperationOf<std::shared_ptr<AssetBundle>> {
public:
    const std::string assetBundleName;  // the final name, with its variant

    void IncreaseUsage() { usage_++; }
    void Dispose() override;
    // Keeps assets of the bundle and of its dependencies usable after it is closed.
    void PreserveAssets();
    std::string ToString() const override;

protected:
    AssetBundleLoadingOperation(std::shared_ptr<AssetBundleLoadManager> manager, const std::string& name,
                                float priority);
    void OnDisposing() override;

    const std::shared_ptr<AssetBundleLoadManager> manager_;

private:
    bool clearAsset_ = true;
    int usage_ = 1;
};

// A bundle that came with the game.
class AssetBundleFileLoadingOperation : public AssetBundleLoadingOperation {
public:
    AssetBundleFileLoadingOperation(std::shared_ptr<AssetBundleLoadManager> manager, const std::string& name,
                                    float priority)
        : AssetBundleLoadingOperation(std::move(manager), name, priority) {}

protected:
    void Update() override;
};

// A bundle from a server, or from the cache when it was downloaded before.
class AssetBundleHttpLoadingOperation : public AssetBundleLoadingOperation, public IDownload {
public:
    AssetBundleHttpLoadingOperation(std::shared_ptr<AssetBundleLoadManager> manager, const std::string& name,
                                    float priority);

    std::uint64_t TotalSize() const override { return totalSize_; }  // 0 when no download is needed
    std::uint64_t TotalDownloaded() const override;
    bool DownloadDone() const override;
    std::string ToString() const override;

protected:
    void Update() override;
    void Download();
    // Calls `open` on the file. A file that can't be opened is deleted and downloaded once more; the second failure
    // throws. Returns whether the file was intact.
    bool OpenOrDownloadAgain(const std::function<void(const std::filesystem::path&)>& open);

    std::shared_ptr<HttpDownloadOperation> download_;

private:
    std::uint64_t totalSize_ = 0;
    bool downloadedAgain_ = false;
};

// For large bundles: opens the file on a worker thread, because that takes longer than a frame.
class AssetBundleODRLoadingOperation : public AssetBundleHttpLoadingOperation {
public:
    using AssetBundleHttpLoadingOperation::AssetBundleHttpLoadingOperation;

protected:
    void Update() override;

private:
    std::optional<Task<std::shared_ptr<AssetBundle>>> request_;
};

}  // namespace Corvane
