/*
 * Declares the asset loader that serves content from a folder on disk and hands back an operation
 * for each request.
 */
#pragma once

#include <filesystem>

#include "Corvane.Runtime/foundation/IAssetLoader.h"

namespace Corvane {

// Content from plain files below a folder. Assets are named without their extension.
class ResourcesLoader : public IAssetLoader {
public:
    explicit ResourcesLoader(std::filesystem::path folder) : folder_(std::move(folder)) {}

    bool Has(const std::string& assetPath) override;
    // The priority has no effect in this loader, here and in the other load methods.
    std::shared_ptr<AssetOperation> LoadAssetAsync(const std::string& assetPath, const std::string& assetName,
                                                   float priority) override;
    std::shared_ptr<AssetsOperation> LoadAllAssetAsync(const std::string& assetPath, float priority) override;
    // The scene is found by its name alone; the scene path is ignored.
    std::shared_ptr<SceneOperation> LoadScene(const std::string& scenePath, const std::string& sceneName, bool additive,
                                              int priority) override;
    std::shared_ptr<SceneOperation> LoadSceneAsync(const std::string& scenePath, const std::string& sceneName,
                                                   bool additive, int priority) override;

private:
    // Put in front of asset paths, which must be relative, as joining an absolute path would
    // discard the folder.
    const std::filesystem::path folder_;
};

}  // namespace Corvane
