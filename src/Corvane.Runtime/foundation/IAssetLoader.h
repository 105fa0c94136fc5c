#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Corvane.Runtime/foundation/LoadingOperation.h"
#include "Engine/Asset.h"
#include "Engine/Scenes.h"

namespace Corvane {

using AssetOperation = LoadingOperationOf<std::shared_ptr<Asset>>;
using AssetsOperation = LoadingOperationOf<std::vector<std::shared_ptr<Asset>>>;
using SceneOperation = LoadingOperationOf<Ref<Scene>>;

// Where content comes from. Each call returns an operation at once. The caller runs it, or steps it as a part of its
// own work, and disposes it when the content is no longer needed. Higher priorities are served first.
class IAssetLoader {
public:
    virtual ~IAssetLoader() = default;

    virtual bool Has(const std::string& assetPath) = 0;  // whether LoadAllAssetAsync finds anything there

    // The asset of that name at the path; with an empty name the first one there. The content decides its class: cast
    // it with std::dynamic_pointer_cast.
    virtual std::shared_ptr<AssetOperation> LoadAssetAsync(const std::string& assetPath, const std::string& assetName,
                                                           float priority) = 0;
    virtual std::shared_ptr<AssetsOperation> LoadAllAssetAsync(const std::string& assetPath, float priority) = 0;

    // Additive: opens the scene beside the open ones instead of replacing them. LoadScene builds the scene in the step
    // in which its content has arrived, LoadSceneAsync lets a frame pass before.
    virtual std::shared_ptr<SceneOperation> LoadScene(const std::string& scenePath, const std::string& sceneName,
                                                      bool additive, int priority) = 0;
    virtual std::shared_ptr<SceneOperation> LoadSceneAsync(const std::string& scenePath, const std::string& sceneName,
                                                           bool additive, int priority) = 0;
};

}  // namespace Corvane
