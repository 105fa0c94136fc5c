#pragma once

#include "Corvane.Runtime/foundation/IAssetLoader.h"

namespace Corvane {

class AssetBundleLoadManager;

// Content from bundles. A path is the name of a bundle, in any case; the bundle stays open until the operation is
// disposed.
class AssetBundleManager : public IAssetLoader {
public:
    explicit AssetBundleManager(std::shared_ptr<AssetBundleLoadManager> loadManager)
        : loadManager_(std::move(loadManager)) {}

    const std::shared_ptr<AssetBundleLoadManager>& LoadManager() const { return loadManager_; }

    bool Has(const std::string& assetPath) override;
    std::shared_ptr<AssetOperation> LoadAssetAsync(const std::string& assetPath, const std::string& assetName,
                                                   float priority) override;
    std::shared_ptr<AssetsOperation> LoadAllAssetAsync(const std::string& assetPath, float priority) override;
    std::shared_ptr<SceneOperation> LoadScene(const std::string& scenePath, const std::string& sceneName, bool additive,
                                              int priority) override;
    std::shared_ptr<SceneOperation> LoadSceneAsync(const std::string& scenePath, const std::string& sceneName,
                                                   bool additive, int priority) override;

private:
    const std::shared_ptr<AssetBundleLoadManager> loadManager_;
};

}  // namespace Corvane
