#pragma once

#include <optional>

#include "Corvane.Runtime/foundation/CompoundLoader.h"
#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Corvane.Runtime/foundation/bundles/AssetBundleLoadManager.h"
#include "Engine/Bundles/AssetBundle.h"
#include "Engine/Task.h"

namespace Corvane {

class HttpDownloadOperation;

// Opens a bundle after those that it depends on. Shared: the bundle is open until all who use it have disposed it.
class AssetBundleLoadingOperation : public LoadingOperationOf<std::shared_ptr<AssetBundle>> {
public:
    const std::string assetBundleName;  // the final one

    void IncreaseUsage() { usage_++; }
    void Dispose() override;
    // What was taken from the bundle, and from those it depends on, can be used after it is closed.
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

    std::uint64_t TotalSize() const override { return totalSize_; }  // 0 when it needn't be downloaded
    std::uint64_t TotalDownloaded() const override;
    bool DownloadDone() const override;
    std::string ToString() const override;

protected:
    void Update() override;
    void Download();
    // A file that can't be opened is deleted and, the first time, downloaded anew; after that this throws. Answers
    // whether the file was fine.
    bool OpenOrDownloadAgain(const std::function<void(const std::filesystem::path&)>& open);

    std::shared_ptr<HttpDownloadOperation> download_;

private:
    std::uint64_t totalSize_ = 0;
    bool downloadedAgain_ = false;
};

// The same for bundles so large that opening them would hold up a frame.
class AssetBundleODRLoadingOperation : public AssetBundleHttpLoadingOperation {
public:
    using AssetBundleHttpLoadingOperation::AssetBundleHttpLoadingOperation;

protected:
    void Update() override;

private:
    std::optional<Task<std::shared_ptr<AssetBundle>>> request_;
};

}  // namespace Corvane
