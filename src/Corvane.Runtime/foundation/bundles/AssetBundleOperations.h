#pragma once

#include <optional>

#include "Corvane.Runtime/foundation/IAssetLoader.h"
#include "Engine/Task.h"

namespace Corvane {

class AssetBundleLoadingOperation;
class AssetBundleLoadManager;

// Reads one asset of a bundle on a worker thread; null when the bundle has none of that name.
class AssetBundleLoadAssetFromBundleOperation : public AssetOperation {
public:
    AssetBundleLoadAssetFromBundleOperation(AssetBundleLoadManager& manager, const std::string& bundleName,
                                            std::string assetName, float priority);

protected:
    void Update() override;

private:
    const std::shared_ptr<AssetBundleLoadingOperation> loading_;
    const std::string assetName_;
    std::optional<Task<std::shared_ptr<Asset>>> request_;
};

class AssetBundleLoadAllAssetNativeOperation : public AssetsOperation {
public:
    AssetBundleLoadAllAssetNativeOperation(AssetBundleLoadManager& manager, const std::string& bundleName,
                                           float priority);

protected:
    void Update() override;

private:
    const std::shared_ptr<AssetBundleLoadingOperation> loading_;
    std::optional<Task<std::vector<std::shared_ptr<Asset>>>> request_;
};

// Opens a scene of a bundle, which stays open as long as the scene. An additive scene closes when the operation is
// disposed.
class AssetBundleLoadLevelNativeOperation : public SceneOperation {
public:
    AssetBundleLoadLevelNativeOperation(AssetBundleLoadManager& manager, const std::string& bundleName,
                                        std::string levelName, bool additive, bool async, int priority);

protected:
    void Update() override;
    void OnDisposing() override;

private:
    const std::string levelName_;
    const bool additive_, async_;
    bool begun_ = false;
};

}  // namespace Corvane
