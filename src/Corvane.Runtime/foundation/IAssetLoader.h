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

// Where content comes from. Each call answers at once with an operation that the caller runs, or steps as a part of its
// own work, and disposes when it no longer needs what was loaded. A larger priority is served first.
class IAssetLoader {
public:
    virtual ~IAssetLoader() = default;

    virtual bool Has(const std::string& assetPath) = 0;  // whether LoadAllAssetAsync finds anything there

    // The asset of that name at the path; with an empty name the first one there. Its kind is what the content says:
    // take it with std::dynamic_pointer_cast.
    virtual std::shared_ptr<AssetOperation> LoadAssetAsync(const std::string& assetPath, const std::string& assetName,
                                                           float priority) = 0;
    virtual std::shared_ptr<AssetsOperation> LoadAllAssetAsync(const std::string& assetPath, float priority) = 0;

    // Additive: beside the open scenes instead of in their place. The first one builds the scene in the step in which
    // its content is there, the second one lets the frames in between go on.
    virtual std::shared_ptr<SceneOperation> LoadScene(const std::string& scenePath, const std::string& sceneName,
                                                      bool additive, int priority) = 0;
    virtual std::shared_ptr<SceneOperation> LoadSceneAsync(const std::string& scenePath, const std::string& sceneName,
                                                           bool additive, int priority) = 0;
};

}  // namespace Corvane
