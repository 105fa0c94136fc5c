/*
 * Joins asset paths to the content folder and wraps them in operations. Nothing is read when a
 * load method is called; the work happens in the operation's Update.
 */
#include "Corvane.Runtime/foundation/ResourcesLoader.h"

#include "Corvane.Runtime/foundation/ResourceOperations.h"

namespace Corvane {

// True for folders only: the path of a single asset gives false, even if its file exists.
bool ResourcesLoader::Has(const std::string& assetPath) {
    std::error_code missing;
    return std::filesystem::is_directory(folder_ / assetPath, missing);
}

std::shared_ptr<AssetOperation> ResourcesLoader::LoadAssetAsync(const std::string& assetPath,
                                                                const std::string& assetName, float) {
    const std::filesystem::path path = folder_ / assetPath;
    // Without an asset name the path itself names the asset: "gui/button" alone means the same as
    // "gui" with "button".
    return std::make_shared<ResourceLoadingOperation>(assetName.empty() ? path : path / assetName);
}

std::shared_ptr<AssetsOperation> ResourcesLoader::LoadAllAssetAsync(const std::string& assetPath, float) {
    return std::make_shared<ResourcesLoadAllOperation>(folder_ / assetPath);
}

std::shared_ptr<SceneOperation> ResourcesLoader::LoadScene(const std::string&, const std::string& sceneName,
                                                           bool additive, int) {
    // Not asynchronous here means that the first Update loads the scene, without a waiting frame.
    return std::make_shared<ResourcesLoadSceneOperation>(sceneName, additive, false);
}

std::shared_ptr<SceneOperation> ResourcesLoader::LoadSceneAsync(const std::string&, const std::string& sceneName,
                                                                bool additive, int) {
    return std::make_shared<ResourcesLoadSceneOperation>(sceneName, additive, true);
}

}  // namespace Corvane
